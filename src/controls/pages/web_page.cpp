/*
 * Keeps a block of the surrounding page in step with a component. Setters only mark what has
 * changed; commitProperties() then sends the content and its settings, and updateDisplay() sends
 * place, size and visibility. A page becomes visible once its load has been reported, and while it
 * is visible it is registered as a hole in the mask over the application. Leaving the stage starts
 * a delayed deletion, which coming back in time cancels.
 */
#include "controls/pages/web_page.h"

#include "controls/pages/app_iframe_mask.h"
#include "controls/pages/page_script.h"
#include "core/class_info.h"
#include "platform/page_bridge.h"
#include "toolkit/application.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(WebPage, Component, "com.tolvane.sarvik.components.iframe")
    .property("source", &WebPage::source, &WebPage::setSource)
    .changes("sourceChanged")
    .property("html", &WebPage::html, &WebPage::setHtml)
    .changes("htmlChanged")
    .property("zIndex", &WebPage::zIndex, &WebPage::setZIndex)
    .changes("zIndexChanged")
    .property("bgColor", &WebPage::bgColor, &WebPage::setBgColor)
    .changes("bgColorChanged")
    .property("containsApplet", &WebPage::containsApplet, &WebPage::setContainsApplet)
    .property("webVisible", &WebPage::webVisible)
    .event("complete")
    .event("containAppletChange")
    .event(WebPage::IFRAME_DELETED);

static QString nextComponentId() {
  // Counting up from the clock keeps the ids of one run apart.
  static auto counter = qint64(wallTime());
  return u"web_component_"_qs + QString::number(++counter);
}

static QString inPixels(double length) {
  return Value(length).toText() + u"px"_qs;
}

WebPage::WebPage() {
  // The block lies outside the component tree and does not follow a move by itself.
  addEventListener("move"_n, {this, &WebPage::invalidateDisplay});
  addEventListener("addedToStage"_n, {this, &WebPage::enteredStage});
  addEventListener("removedFromStage"_n, {this, &WebPage::leftStage});
}

// A dashboard that is cleared does not wait for the deletion.
WebPage::~WebPage() {
  // After deleteForGood() the block is gone, and the script would fail on removing it again.
  if (!isDeleted_) finalize();
}

Value WebPage::callPage(const char* function, Arguments arguments) const {
  PageBridge& bridge = PageBridge::instance();
  if (!bridge.available() || componentId_.isNull()) return {};
  arguments.insert(arguments.begin(), Value(componentId_));
  return bridge.call(u"WebPage."_qs + QLatin1String(function), arguments);
}

void WebPage::createChildren() {
  Component::createChildren();
  componentId_ = nextComponentId();
  if (!PageBridge::instance().available()) return;
  injectPageScript();
  callPage("createWrapperDiv");
  PageBridge::instance().addCallback(componentId_ + u"_load"_qs,
                                     make<Function>([weak = WeakRef<WebPage>(this)](const Arguments&) {
                                       // The bridge may hold this callback longer than the page
                                       // lives, hence the weak reference. The strong one keeps the
                                       // page alive while loaded() sends its events.
                                       if (const Ref<WebPage> page = weak.get()) page->loaded();
                                       return Value();
                                     }));
}

// --- members ---

void WebPage::markChanged(bool& mark) {
  mark = true;
  invalidateProperties();
}

void WebPage::setSource(const QString& address) {
  source_ = address;
  markChanged(changed_.source);
  // Null means that there is no markup. If some had been set, its loss is announced with
  // "htmlChanged" in the next pass. When both setters run before one pass, the later one decides
  // what is loaded.
  if (!std::exchange(html_, {}).isNull()) changed_.html = true;
}

void WebPage::setHtml(const QString& markup) {
  html_ = markup;
  markChanged(changed_.html);
  if (!std::exchange(source_, {}).isNull()) changed_.source = true;
}

void WebPage::setZIndex(int index) {
  if (std::exchange(zIndex_, index) != index) markChanged(changed_.zIndex);
}

void WebPage::setBgColor(double color) {
  // NaN differs from itself, so setting NaN again counts as a change.
  if (std::exchange(bgColor_, color) == color) return;
  markChanged(changed_.color);
  dispatch("bgColorChanged"_n);
}

void WebPage::setContainsApplet(bool contains) {
  assign(containsApplet_, contains, "containsApplet"_n);
  dispatch("containAppletChange"_n);
}

void WebPage::setVisible(bool visible) {
  if (visible == this->visible()) return;
  Component::setVisible(visible);
  visibilityChanged();
}

// Browsers take the value only with a load. Markup is not loaded again, and would wait for it in vain.
void WebPage::scrollingChanged() {
  markChanged(changed_.scrolling);
  if (!source_.isEmpty()) changed_.source = true;
}

void WebPage::visibilityChanged() {
  if (!isDeleted_) markChanged(changed_.visibility);
  invalidateDisplay();
}

// --- passes ---

void WebPage::commitProperties() {
  Component::commitProperties();
  // A listener to the events sent below may drop the last other reference to this page.
  const Ref<Object> self(this);
  // Content goes before colour and scrolling, because both act on the frame that a load has just
  // made.
  if (std::exchange(changed_.source, false)) commitSource();
  if (std::exchange(changed_.html, false)) commitHtml();
  if (std::exchange(changed_.zIndex, false)) {
    invalidateDisplay();
    dispatch("zIndexChanged"_n);
  }
  // A colour of 255 is sent as #0000FF; the zeros in front are needed for six digits.
  if (std::exchange(changed_.color, false) && !std::isnan(bgColor_))
    callPage("setBGColor", {QString::asprintf("#%06X", fromValue<uint32_t>(bgColor_))});
  if (std::exchange(changed_.scrolling, false)) callPage("setScrolling", {allowScrolling_ ? "auto" : "no"});
  if (std::exchange(changed_.visibility, false) && !isDeleted_) commitHole();
}

// A browser's reader of PDF files reports no load.
void WebPage::commitSource() {
  if (!isDeleted_ && html_.isNull()) callPage("followUrl", {source_});
  dispatch("sourceChanged"_n);
  // "manual.PDF" therefore counts as loaded at once, while any other address stays hidden until
  // loaded() is called.
  setLoadCompleted(source_.endsWith(u".pdf", Qt::CaseInsensitive));
}

void WebPage::commitHtml() {
  if (!isDeleted_ && source_.isEmpty()) {
    callPage("insertHTML", {html_.isEmpty() ? u" "_qs : html_});
    // Writing markup replaces the frame, so the colour is sent again. commitProperties() looks at
    // this mark later in the same pass.
    changed_.color = true;
  }
  dispatch("htmlChanged"_n);
}

void WebPage::commitHole() {
  // Remembering the last state avoids adding or removing the hole again when visibility was marked
  // but came out the same.
  if (hasHole_ == webVisible()) return;
  hasHole_ = webVisible();
  if (hasHole_)
    AppIFrameMask::instance().addTransparentComponent(*this);
  else
    AppIFrameMask::instance().removeTransparentComponent(*this);
}

void WebPage::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  if (isDeleted_ || !PageBridge::instance().available()) return;
  const QRectF place = placeInPage(size);
  const QString left = inPixels(place.x()), top = inPixels(place.y());
  // Until the load is complete the block is hidden, without size and behind the application,
  // whatever zIndex_ says.
  if (loadCompleted_)
    callPage("synchVisualState",
             {webVisible(), zIndex_, left, top, inPixels(place.width()), inPixels(place.height())});
  else
    callPage("synchVisualState", {false, behind, left, top, 0, 0});
}

// What lies beyond the stage is sent to the other side, where it does not make the page scroll.
QRectF WebPage::placeInPage(QSizeF size) const {
  QPointF corner = localToGlobal({});
  // The distance between two points 100 apart gives the scale: if they lie 200 apart on the stage,
  // it is 2.
  const QPointF scale = (localToGlobal({100, 100}) - corner) / 100;
  if (stage() && corner.x() > stage()->width()) corner.rx() *= -1;
  if (stage() && corner.y() > stage()->height()) corner.ry() *= -1;
  const double ratio =
      PageBridge::instance().call(u"WebPage.getWindowWidth"_qs).toNumber() / Application::instance().width();
  // With a window of 1600 and an application 800 wide the zoom is 2, and a corner at 50 goes to
  // 100. An application width of zero gives no finite ratio, and the place shrinks to nothing.
  const double zoom = std::isfinite(ratio) ? ratio : 0;
  return {corner * zoom, QSizeF(scale.x() * size.width(), scale.y() * size.height()) * zoom};
}

// --- the life of the block ---

void WebPage::loaded() {
  constexpr double focusDelay = 100;
  dispatch("complete"_n);
  setLoadCompleted(true);
  setContainsApplet(callPage("containsApplet").toBoolean());
  after(focusDelay, this, [this] { resetFocus(); });
}

void WebPage::resetFocus() {
  if (PageBridge::instance().available()) PageBridge::instance().call(u"WebPage.resetFocus"_qs);
}

void WebPage::finalize() {
  callPage("removeWrapperDiv");
}

void WebPage::leftStage() {
  removal_.cancel();
  // Moving the page to another parent takes it off the stage only briefly; enteredStage() then
  // cancels the deletion and the block keeps its content.
  if (!isDeleted_) removal_ = after(REMOVE_IFRAME_DELAY, this, [this] { deleteForGood(); });
}

void WebPage::deleteForGood() {
  AppIFrameMask::instance().removeTransparentComponent(*this);
  finalize();
  // Set before the event, so that a listener releasing the page does not make the destructor
  // remove the block a second time.
  isDeleted_ = true;
  dispatch(IFRAME_DELETED);
}

}  // namespace sarvik
