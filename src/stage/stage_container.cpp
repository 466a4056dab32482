#include "stage/stage_container.h"

#include "core/class_info.h"
#include "live/contracts/api.h"
#include "live/contracts/while_alive.h"
#include "live/ords/runtime_context_manager.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

KV_REGISTER(SarvikStageContainer, ISarvikStageContainer, "")
    .property("host", &SarvikStageContainer::host, &SarvikStageContainer::setHost)
    .property("ord", &SarvikStageContainer::ord, &SarvikStageContainer::setOrd)
    .property("file", &SarvikStageContainer::file, &SarvikStageContainer::setFile)
    .method("invalidateFile", &SarvikStageContainer::invalidateFile)
    .event("SarvikStageContainer_contentLoadComplete");

SarvikStageContainer::SarvikStageContainer() {
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  stageRestoreAll();
  addEventListener("creationComplete"_n, {this, &SarvikStageContainer::completed});
}

void SarvikStageContainer::stageRestoreAll() {
  SarvikRuntimeContextManager::instance().registerContextForRuntime(context_, runtime());
}

void SarvikStageContainer::stageClearAll() {
  SarvikRuntimeContextManager::instance().clearContextForRuntime(runtime());
}

void SarvikStageContainer::completed() {
  isComplete_ = true;
  invalidateProperties();
}

void SarvikStageContainer::setHost(const QString& host) {
  if (same(host, this->host())) return;
  context_->setHost(host.contains(QLatin1String("://")) ? URLUtil::getServerNameWithPort(host) : host);
  invalidateProperties();
}

void SarvikStageContainer::setOrd(const QString& ord) {
  const QString full = ord.startsWith(QLatin1String("slot:/")) ? QStringLiteral("station:|") + ord : ord;
  if (full == context_->currentNavOrd()) return;
  context_->setCurrentFullNavOrd(full);
  ordChanged_ = true;
  invalidateProperties();
}

void SarvikStageContainer::invalidateFile() {
  fileChanged_ = true;
  invalidateProperties();
}

Ref<Object> SarvikStageContainer::propertyBox() {
  if (const Ref<Object> box = get("dashboardPropertyBox"_n).object()) return box;
  const auto box = make<Record>();
  set("dashboardPropertyBox"_n, box);
  return box;
}

void SarvikStageContainer::commitProperties() {
  ISarvikStageContainer::commitProperties();
  if (!isComplete_ || host().isEmpty()) return;
  if (std::exchange(ordChanged_, false)) load(ord());
  if (std::exchange(fileChanged_, false)) load(file());
}

void SarvikStageContainer::load(const QString& address) {
  if (address.isEmpty()) return setMxml({});
  SarvikAPI::getInstance(host(), true)
      ->getNodeDocumentFromOrd(
          whileAlive(this, [this](const FileContent& content, const QString& file,
                                  const QString& label) { loaded(content.text, file, label); }),
          address);
}

void SarvikStageContainer::loaded(const QString& markup, const QString& file, const QString& label) {
  if (!file.isEmpty()) setFile(file);
  if (this->label().isEmpty() && !label.isEmpty()) setLabel(label);
  setMxml(markup);
  dispatch("SarvikStageContainer_contentLoadComplete"_n);
}

}  // namespace sarvik
