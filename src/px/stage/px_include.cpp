/*
 * Shows another graphic by turning its ord into a host and an ord for an inner stage, which does
 * the loading. A new ord waits for the next commit, where an HTTP address brings its own host and
 * other ords take that of the surrounding graphic.
 */
#include "px/stage/px_include.h"

#include "core/class_info.h"
#include "core/error.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/relativization/relativizable_url.h"
#include "kvml/kvml_runtime_manager.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/px_context.h"
#include "runtime/texts/url_util.h"

namespace sarvik {

KV_REGISTER(PxInclude, PxWidget, "com.tolvane.px.components")
    .element("px", "PxInclude")
    .feature(PxElement{"PxInclude"})
    .feature(DataBinder{})
    .property("content", &PxInclude::content)
    .transient();

PxInclude::PxInclude() {
  setBorderEnabled(false);
  setBackgroundEnabled(false);
  addChrome(content_);
}

void PxInclude::registerSetters() {
  SetterRegistrator(*this).registerSetter<SimplePropertySetter>({"ord", "variables"});
}

void PxInclude::ordChanged() {
  ordChanged_ = true;
  invalidateProperties();
}

void PxInclude::commitProperties() {
  PxWidget::commitProperties();
  if (!std::exchange(ordChanged_, false)) return;
  if (!ord_.contains(u'^') && URLUtil::isHttpURL(ord_)) {
    const QString host = URLUtil::getServerNameWithPort(ord_);  // as connectors are known
    // PxStageContainer::setOrd ignores an equal ord and a new host alone loads nothing, so the ord
    // is emptied first.
    if (host != content_->host()) content_->setOrd({});         // the same ord is another graphic there
    content_->setHost(host);
    return content_->setOrd(RelativizableUrlUtils::withoutAnyOrdPrefix(ord_));
  }
  const IPxContext* context = pxContextOf(*this);
  // ordChanged_ is already down, so after this error nothing is tried again until the ord changes.
  if (!context)
    throw Error(QStringLiteral("PxStageContext is NULL for runtime '%1'")
                    .arg(Value(KVMLRuntimeManager::instance().getRuntimeForObject(this)).toText()));
  content_->setHost(context->host());
  // Relative ords are resolved against the surrounding graphic; an empty one is passed on and
  // empties the stage.
  content_->setOrd(ord_.contains(u'^') || ord_.isEmpty() ? ord_ : absoluteOrdIn(*context, ord_));
}

void PxInclude::measure() {
  measureAround(*content_);
}

void PxInclude::updateDisplay(QSizeF size) {
  PxWidget::updateDisplay(size);
  place(*content_, clientRect());
}

}  // namespace sarvik
