#include "stage/graphics/px_include_component.h"

#include "core/class_info.h"
#include "dashboard/metadata/class_features.h"
#include "environment/users/user_manager.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "runtime/application_mode.h"
#include "stage/graphics/px_include_overlay.h"
#include "stage/loading/stage_common_context.h"
#include "stage/properties/document_properties.h"

namespace sarvik {

KV_REGISTER(PxIncludeComponent, Canvas, "com.tolvane.sarvik.components")
    .element("components", "PxIncludeComponent")
    .implements<IKVMLInclude>()
    .implements<INeedClear>()
    .feature(DataBinder{})
    .feature(InspectableClass{})
    .feature(ShouldSerializeChildren{false})
    .member("firstTimeOnStage")
    .transient()
    .property("ord", &PxIncludeComponent::ord, &PxIncludeComponent::setOrd)
    .property("loadPreviousOrd", &PxIncludeComponent::loadPreviousOrd,
              &PxIncludeComponent::setLoadPreviousOrd)
    .bindingOnly()
    .property(
        "forceReload", [](const PxIncludeComponent&) { return Value(); }, &PxIncludeComponent::setForceReload)
    .everyWrite()
    .bindingOnly()
    .property("keepScollbarStyle", &PxIncludeComponent::keepScollbarStyle)
    .property("stageContainer", &PxIncludeComponent::stageContainer)
    .transient()
    .method("openPxFile", &PxIncludeComponent::openPxFile);

PxIncludeComponent::PxIncludeComponent() {
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
}

void PxIncludeComponent::createChildren() {
  Canvas::createChildren();
  setFirstTimeOnStage(false);
  if (isClean_) return;
  stage_ = addFilling(*this, make<PxIncludeStage>());
  stage_->setHost(trimmedHost(UserManager::instance().host()));
  stage_->addEventListener("ordChanged"_n, {this, &PxIncludeComponent::graphicLoaded});
  overlay_ = addFilling(*this, make<PxIncludeOverlay>());
  applicationMode_ = overlay_->showWhileEditing(*this);
}

// --- which graphic ---

void PxIncludeComponent::setOrd(const QString& ord) {
  ordChanged_ = true;
  invalidateProperties();
  assign(ord_, ord, "ord"_n);
}

void PxIncludeComponent::setForceReload(const Value&) {
  if (!stage_) return;
  stage_->setOrd({});
  setOrd(ord_);
}

void PxIncludeComponent::setLoadPreviousOrd(bool goBack) {
  if (!goBack || !stage_ || isGoingBack_) return;
  stage_->loadPreviousOrd();
  callLater([this] { assign(isGoingBack_, false, "loadPreviousOrd"_n); });
  assign(isGoingBack_, true, "loadPreviousOrd"_n);
}

void PxIncludeComponent::commitProperties() {
  Canvas::commitProperties();
  if (!stage_) return;
  if (std::exchange(ordChanged_, false)) stage_->setOrd(ord_);
  if (stage_->scaleToFit() != scaleToFit_) stage_->setScaleToFit(scaleToFit_);
}

void PxIncludeComponent::graphicLoaded() {
  const Ref<Object> self = this;
  ensureOverlayOnTop();
  if (PropertyInspectorAdapter::instance().checkComponentSelected(this)) rebuildInspectorSoon();
  if (stage_ && !ordChanged_) assign(ord_, stage_->ord(), "ord"_n);  // else another has been asked for
}

// --- editing ---

void PxIncludeComponent::ensureOverlayOnTop() {
  if (overlay_) overlay_->comeToTopOf(*this);
}

void PxIncludeComponent::openPxFile() {
  chooseGraphic(ord_.isEmpty() ? "file:^px" : ord_,
                [self = WeakRef<PxIncludeComponent>(this)](const QString& ord) {
                  if (self) self->setOrd(ord);
                });
}

bool PxIncludeComponent::clearAll() {
  applicationMode_.end();
  if (const Ref<PxIncludeStage> stage = std::exchange(stage_, nullptr)) stage->clearAll();
  overlay_ = nullptr;
  removeAllChildren();
  isClean_ = true;
  return true;
}

}  // namespace sarvik
