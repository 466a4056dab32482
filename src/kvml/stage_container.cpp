#include "kvml/stage_container.h"

#include "core/class_info.h"
#include "kvml/markup/kvml_deserializer.h"

namespace sarvik {

KV_REGISTER(StageContainer, Container, "")
    .dynamic()
    .implements<IKVMLStageContainer>()
    .property("mxml", &StageContainer::mxml, &StageContainer::setMxml)
    .everyWrite()
    .property("async", &StageContainer::async, &StageContainer::setAsync)
    .event("KVML_DESERIALIZATION_START")
    .event("KVML_DESERIALIZATION_PROGRESS")
    .event("KVML_DESERIALIZATION_END")
    .event("deserializationComplete");

StageContainer::StageContainer()
    : runtime_(make<KVMLRuntime>(*this)), deserializer_(make<KVMLDeserializer>()) {
  setDocument(&runtime_->internalDocument());
}

void StageContainer::setMxml(const QString& markup) {
  const QString old = mxml_;
  clearStage();
  mxml_ = markup;
  if (!markup.isEmpty()) runtime_->renderContent(markup, *deserializer_);
  announce("mxml"_n, old, mxml_);
}

void StageContainer::clearStage() {
  mxml_ = QString();
  showRenderError({});
  runtime_->clearStage();
}

void StageContainer::showRenderError(const QString& text) {
  renderError_ = text;
  if (errorText_) removeChrome(std::exchange(errorText_, nullptr));
  if (text.isNull()) return;
  errorText_ = addChrome(make<Text>());
  errorText_->setText(text);
  errorText_->setStyle("textAlign"_n, "center");
  errorText_->setStyle("fontSize"_n, 15);
  errorText_->setStyle("leading"_n, 6);
  errorText_->setStyle("color"_n, 0x5B6B7Au);
  invalidateDisplay();
}

void StageContainer::layoutChrome(QSizeF size) {
  Container::layoutChrome(size);
  if (!errorText_) return;
  // A column a little above the middle; from the top where there is little room.
  constexpr double margin = 12, widest = 560, usualHeight = 160;
  const double width = std::clamp(size.width() - 2 * margin, 0.0, widest);
  const double top = std::max(margin, std::round((size.height() - usualHeight) / 2));
  errorText_->move(std::round((size.width() - width) / 2), top);
  errorText_->setActualSize(width, std::max(size.height() - top, 0.0));
}

// --- the document's objects by id ---

bool StageContainer::hasMember(Name name) const {
  return Container::hasMember(name) || runtime_->internalDocument().hasMember(name);
}

Value StageContainer::get(Name name) const {
  return Container::hasMember(name) ? Container::get(name) : runtime_->internalDocument().get(name);
}

bool StageContainer::set(Name name, const Value& value) {
  return Container::hasMember(name) ? Container::set(name, value)
                                    : runtime_->internalDocument().set(name, value);
}

bool StageContainer::remove(Name name) {
  return runtime_->internalDocument().remove(name);
}

std::vector<Name> StageContainer::keys() const {
  return runtime_->internalDocument().keys();
}

}  // namespace sarvik
