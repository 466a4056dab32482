/*
 * Fades a bar with title and tools in over a panel's header and out again. An invisible trigger
 * over the header starts it through handleMouseOver, which adds the bar, lays it out and fades it
 * in; from then on pointerMoved watches the stage and starts the fade-out once the pointer is
 * outside the panel. After a full fade-out the bar is detached, and layoutChrome passes it over
 * until it is back. Frameless panels stand in a table shared by the class, through which one
 * switch changes the top padding of them all.
 */
#include "docking/panels/title_panel.h"

#include "core/class_info.h"
#include "core/weak_table.h"
#include "docking/looks/dock_colors.h"
#include "toolkit/effects/tween.h"
#include "toolkit/input/ihover_trigger.h"
#include "toolkit/input/input_events.h"
#include "toolkit/painting/contrast.h"
#include "toolkit/stage.h"
#include "toolkit/styles/built_in_styles.h"

namespace sarvik {

KV_REGISTER(TitlePanel, Panel, "net.pranto.mx.dockable")
    .element("dockable", "TitlePanel")
    .property("frameless", &TitlePanel::frameless, &TitlePanel::setFrameless)
    .writeOnly("showFramelessTitle", &TitlePanel::showFramelessTitle)
    .style("dropShadowEnabled", StyleType::Boolean, false)
    .style("borderColor", StyleType::Color, DockColors::line)
    .style("headerHeight", StyleType::Number, 32)
    .style("headerColors", StyleType::List, DockColors::header)
    .style("titleStyleName", StyleType::Text, "DockTitle");

static const BuiltInStyles titlePanelStyles[] = {
    {".DockTitle", {{"color", DockColors::title}}},
    {".FramelessPanel", {{"headerHeight", 0}, {"borderStyle", "none"}, {"cornerRadius", 0}}},
};

namespace {

bool hidesFramelessTitles = true;

// The table is never freed and so outlasts the destruction of static objects.
WeakTable<bool>& framelessPanels() {
  static auto& panels = *new WeakTable<bool>;
  return panels;
}

// Lies unseen over the header and notices the pointer.
class TitleTrigger : public Component, public IHoverTrigger {
 public:
  explicit TitleTrigger(TitleHBox& bar) : bar_(&bar) {}
  Node* revealed() const override { return bar_ && bar_->stage() ? bar_.get() : nullptr; }
  bool containsPoint(QPointF local) const override { return QRectF(QPointF(), ownSize()).contains(local); }

 private:
  WeakRef<TitleHBox> bar_;
};

}  // namespace

TitlePanel::TitlePanel() : titleHBox_(make<TitleHBox>()) {
  titleHBox_->setOwner(this);
}

void TitlePanel::createChildren() {
  Panel::createChildren();
  titleHBoxInvoker_ = addChrome(make<TitleTrigger>(*titleHBox_));
  const Listener over(this, &TitlePanel::handleMouseOver);
  titleHBoxInvoker_->addEventListener("mouseOver"_n, over);
  titleHBox_->addEventListener("mouseOver"_n, over);  // it covers the header while it fades out
  updatePaddingTop(hidesFramelessTitles);             // a document's styles come after its properties
}

// Title and tools stay readable on a header that a document has made dark.
void TitlePanel::styleChanged(Name name) {
  Panel::styleChanged(name);
  constexpr uint32_t white = 0xFFFFFF;
  const std::vector<uint32_t> header = colors("headerColors"_n);
  // No header colours count as light. The empty values below take the white off again when the
  // header stops being dark.
  const bool isDark = !header.empty() && !isLight(header.front());
  const bool hasOwnTitleStyle = text("titleStyleName"_n) != u"DockTitle";
  titleBar().setStyle("color"_n, isDark && !hasOwnTitleStyle ? Value(white) : Value());
  titleHBox_->setStyle("color"_n, isDark ? Value(white) : Value());
}

void TitlePanel::setTitle(const QString& title) {
  titleHBox_->caption().setText(title);
  Panel::setTitle(title);
}

// --- the frameless look ---

bool TitlePanel::hideAllTransparentTitle() {
  return hidesFramelessTitles;
}

void TitlePanel::setHideAllTransparentTitle(bool hide) {
  if (std::exchange(hidesFramelessTitles, hide) == hide) return;
  for (const Ref<Object>& panel : framelessPanels().keys())
    static_cast<TitlePanel&>(*panel).updatePaddingTop(hide);
}

void TitlePanel::setFrameless(bool frameless) {
  assign(frameless_, frameless, "frameless"_n, [this] {
    setStyleName(frameless_ ? Value("FramelessPanel") : Value());
    showFramelessTitle(frameless_);
    if (frameless_) {
      framelessPanels()[this] = true;
      return updatePaddingTop(hidesFramelessTitles);
    }
    // Drops both the padding set here and the amount kept for later, so that the next frameless
    // turn starts afresh.
    clearStyle("paddingTop"_n);
    oldPaddingTop_ = 0;
    framelessPanels().remove(this);
  });
}

void TitlePanel::showFramelessTitle(bool shown) {
  titleHBox_->caption().setVisible(shown);
  titleHBox_->setStyleName(frameless_ ? Value("FramelessTitle") : Value());
}

void TitlePanel::updatePaddingTop(bool hide) {
  // A kept amount above 0 also means that the padding is taken away now. With a padding of 8,
  // hiding keeps 8 and sets 0, a second hiding returns here, and showing sets 8 and keeps 0.
  if (!frameless_ || hide == (oldPaddingTop_ > 0)) return;
  if (!hide) return setStyle("paddingTop"_n, std::exchange(oldPaddingTop_, 0));
  oldPaddingTop_ = number("paddingTop"_n);
  if (oldPaddingTop_ > 0) setStyle("paddingTop"_n, 0);
}

// --- the title bar ---

void TitlePanel::layoutChrome(QSizeF size) {
  Panel::layoutChrome(size);
  constexpr double leastTriggerHeight = 4;
  // With a header 0 high the trigger still has 4 for the pointer to find; the bar over it then
  // gets 20.
  titleHBoxInvoker_->setActualSize(size.width(), std::max(headerHeight(), leastTriggerHeight));
  titleHBoxInvoker_->move(0, Container::borderMetrics().top);
  if (titleHBox_->stage()) layoutTitleHBox();
}

void TitlePanel::layoutTitleHBox() {
  titleHBox_->move(titleHBoxInvoker_->x(), titleHBoxInvoker_->y());
  titleHBox_->setActualSize(titleHBoxInvoker_->width(),
                            std::max(titleHBoxInvoker_->height(), leastTitleBarHeight));
}

void TitlePanel::handleMouseOver() {
  constexpr double staysAway = 500;
  if (noTransparentTitle_ || (frameless_ && hidesFramelessTitles)) return;
  // After removeTitleHBox the bar stays away for 500. The start value of minus infinity lets the
  // first call through.
  if (monotonicTime() - lastRemoveTitleTime_ < staysAway) return;
  // A bar that was taken away comes back once the mouse has left the panel. A finger never leaves that way.
  if (fadingTo_ == 1 && (titleHBox_->parent() || !Stage::instance().isPointerAFinger())) return;
  if (!titleHBox_->parent()) addChrome(titleHBox_);
  // layoutChrome passes over a bar that is off the stage, so its place may be out of date.
  layoutTitleHBox();
  titleHBox_->validateNow();  // a press may come before the next frame
  // The second touch of a double tap means the header, not a button that the first has brought out.
  titleHBox_->setMouseChildren(!Stage::instance().isPointerAFinger());
  fadeTo(1);
  // Heard on the stage, because the moves that end the show lie outside the panel.
  Stage::instance().addEventListener("mouseMove"_n, Listener(this, &TitlePanel::pointerMoved), true);
}

void TitlePanel::pointerMoved(PointerEvent& event) {
  // A panel that has left the stage hides its bar even while a button is held.
  if (event.buttonDown && stage()) return;  // the bar may be in use
  const QPointF at(mouseX(), mouseY());
  const QSizeF size = ownSize();
  if (!stage() || at.x() < 0 || at.y() < 0 || at.x() >= size.width() || at.y() >= size.height())
    hideTitlePanel();
}

void TitlePanel::hideTitlePanel() {
  Stage::instance().removeEventListener("mouseMove"_n, Listener(this, &TitlePanel::pointerMoved), true);
  fadeTo(0);
}

void TitlePanel::fadeTo(double alpha) {
  constexpr double duration = 500;
  // Set before the tween starts, as its end handler reads it.
  fadingTo_ = alpha;
  const Tween::Target tools{"tools"_n, alpha, false, [this] { return titleHBox_->alpha(); },
                            [this](double part) { showTools(part); }};
  Tween::start(this, duration, {tools}, {.onEnd = [this] {
                 // Comes before showTools, which may read it in a subclass: CollapsedPanel lets
                 // its upright buttons be pressed only while this is on.
                 titleHBox_->setMouseChildren(true);
                 showTools(fadingTo_);
                 if (fadingTo_ == 0) removeChrome(titleHBox_);
               }});
}

void TitlePanel::removeTitleHBox() {
  // fadingTo_ stays at 1 when a shown bar is removed, so handleMouseOver turns a mouse away until
  // pointerMoved has seen it leave and faded to 0.
  lastRemoveTitleTime_ = monotonicTime();
  removeChrome(titleHBox_);
}

}  // namespace sarvik
