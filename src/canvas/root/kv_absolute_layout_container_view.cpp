/*
 * Holds the root panel on an editing surface, and sizes, scales and clears that surface. Setters
 * mostly record a value and ask for a later pass: commitProperties settles the root panel and its
 * arrangement, updateDisplay places the surface and gives it its world size. The surface is made
 * on first use, because a root panel may arrive before the children are created. User preferences
 * are watched from createChildren on and passed to the surface. Coming onto the stage registers
 * the canvas with its stage container; staying off it for a while leads to clearAll, which cuts
 * these ties.
 */
#include "canvas/root/kv_absolute_layout_container_view.h"

#include "canvas/model/context_menu_proxy.h"
#include "core/error.h"
#include "core/stored_unless.h"
#include "dashboard/documents/asset_utils.h"
#include "dashboard/editing/ioutline_view.h"
#include "dashboard/metadata/class_features.h"
#include "environment/navigation/istage_container.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/preferences/local_settings.h"
#include "kvml/kvml_runtime_manager.h"
#include "px/panes/scaled_view.h"
#include "px/px_known_words.h"
#include "runtime/application_mode.h"
#include "toolkit/images/image_cache.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

using View = KvAbsoluteLayoutContainerView;

// Documents that were written for other canvases carry these.
void addDroppedMembers(ClassBuilder<View, PxWidget>& table) {
  // Reading one of these gives null and writing one is ignored, so the names are accepted without
  // the canvas keeping anything for them.
  for (const char* name :
       {"transformManager", "sarvikFilters", "sarvikDataBindings", "maskComp", "maskTarget"})
    table
        .property(
            name, [](const View&) { return Value(nullptr); }, [](View&, const Value&) {})
        .transient();
}

// The root panel's name for a style of the canvas; empty for those that are the canvas's own.
Name panelStyle(Name style) {
  // "panelBackgroundColor" loses its five-letter prefix and gets a small first letter: 'B' becomes
  // 'b', the rest "ackgroundColor" follows, and the result is "backgroundColor". The bare word
  // "panel" has nothing left to name and gives an empty name.
  constexpr QLatin1String prefix("panel");
  const QString& text = style.text();
  if (!text.startsWith(prefix) || text.size() == prefix.size()) return {};
  return Name(text[prefix.size()].toLower() + text.mid(prefix.size() + 1));
}

// Values outside the range above 0 and up to 100 count as the full size: 40 stays 40, while 0, -5
// and 150 become 100. NaN would pass through, so the setters turn it away before they call this.
double contentPercent(double percent) {
  return percent > 100 || percent <= 0 ? 100 : percent;
}

}  // namespace

// A percentage is not stored while it is NaN, which is the case once a size in pixels has replaced
// it. The members that follow the user's preferences are transient, since they belong to the user
// and not to the document. "chart" reads as the canvas itself.
KV_REGISTER(KvAbsoluteLayoutContainerView, PxWidget, "com.tolvane.sarvik.components.absoluteLayout")
    .element("absoluteLayout", "KvAbsoluteLayoutContainer")
    .feature(knownHAligns())
    .feature(knownVAligns())
    .feature(knownScaleModes())
    .implements<IKvAbsoluteLayoutContainer>()
    .implements<IAbsoluteCanvas>()
    .implements<IDockLayer>()
    .implements<IAutoSize>()
    .implements<INeedClear>()
    .feature(InspectableClass{})
    .feature(MxLabel{"Canvas"})
    .property("layout", &View::arrangement, &View::setArrangement)
    .property("percentContentWidth", &View::percentContentWidth, &View::setPercentContentWidth)
    .with(storedUnless<View>([](const View& canvas) { return std::isnan(canvas.percentContentWidth()); }))
    .property("percentContentHeight", &View::percentContentHeight, &View::setPercentContentHeight)
    .with(storedUnless<View>([](const View& canvas) { return std::isnan(canvas.percentContentHeight()); }))
    .property("contentWidth", &View::contentWidth, &View::setContentWidth)
    .property("contentHeight", &View::contentHeight, &View::setContentHeight)
    .member("openPXFile")
    .transient()
    .member("gridSettings")
    .transient()
    .member("backgroundSettings")
    .transient()
    .member("snappingToComponents")
    .transient()
    .member("ignoreSnappingPoints")
    .transient()
    .property("rootPanel", &View::rootPanel, &View::setRootPanel)
    .transient()
    .property("chart", [](const View& canvas) { return const_cast<View*>(&canvas); })
    .transient()
    .property("resizeEnabled", &View::resizeEnabled)
    .include(addDroppedMembers)
    .method("doAutoSize", &View::doAutoSize)
    .method("clearAll", &View::clearAll)
    .method("isClean", &View::isClean)
    .style("panelBackgroundColor", StyleType::Color, 0x444444)
    .style("panelBackgroundAlpha", StyleType::Number, 1)
    .style("panelVerticalAlign", StyleType::Text, "top")
    .style("panelHorizontalAlign", StyleType::Text, "left")
    .style("panelVerticalGap", StyleType::Number, 6)
    .style("panelHorizontalGap", StyleType::Number, 8)
    .style("panelPaddingBottom", StyleType::Number, 0)
    .style("panelPaddingTop", StyleType::Number, 0)
    .style("panelPaddingRight", StyleType::Number, 0)
    .style("panelPaddingLeft", StyleType::Number, 0)
    .event("selectionChange");

// Coming onto the stage and leaving it share one handler, which tells them apart by the event's
// type.
KvAbsoluteLayoutContainerView::KvAbsoluteLayoutContainerView() {
  setPercentWidth(100);
  setPercentHeight(100);
  addEventListener("dragEnter"_n, {this, &View::dragEntered});
  addEventListener("addedToStage"_n, {this, &View::stageChanged});
  addEventListener("removedFromStage"_n, {this, &View::stageChanged});
}

// --- size of the content ---

void KvAbsoluteLayoutContainerView::setContentWidth(double width) {
  // The first size given asks for a new display even if the value itself does not change. A real
  // width clears the percentage, while NaN leaves it alone, which setPercentContentWidth relies
  // on. After 800 here the percentage is unset; after a percentage of 50 the width is unset again.
  if (!std::exchange(sizeCheck_.isWidthGiven, true)) invalidateDisplay();
  if (!std::isnan(width)) assign(percentContentWidth_, unset, "percentContentWidth"_n);
  assign(contentWidth_, width, "contentWidth"_n, [this] { invalidateDisplay(); });
}

void KvAbsoluteLayoutContainerView::setContentHeight(double height) {
  if (!std::exchange(sizeCheck_.isHeightGiven, true)) invalidateDisplay();
  if (!std::isnan(height)) assign(percentContentHeight_, unset, "percentContentHeight"_n);
  assign(contentHeight_, height, "contentHeight"_n, [this] { invalidateDisplay(); });
}

void KvAbsoluteLayoutContainerView::setPercentContentWidth(double percent) {
  // NaN is ignored, so it cannot wipe out a width in pixels.
  if (std::isnan(percent)) return;
  setContentWidth(unset);
  // Has to come after setContentWidth, which raises this flag even when it is called to unset the
  // width.
  sizeCheck_.isWidthGiven = false;
  assign(percentContentWidth_, contentPercent(percent), "percentContentWidth"_n,
         [this] { invalidateDisplay(); });
}

// Works as for the width: the height in pixels is unset, the flag it raised is lowered, and then
// the percentage is stored.
void KvAbsoluteLayoutContainerView::setPercentContentHeight(double percent) {
  if (std::isnan(percent)) return;
  setContentHeight(unset);
  sizeCheck_.isHeightGiven = false;
  assign(percentContentHeight_, contentPercent(percent), "percentContentHeight"_n,
         [this] { invalidateDisplay(); });
}

// The panel measures itself first, and its size then becomes the content's size in pixels, which
// drops both percentages. The size check is reset last because the two setters change it. Without
// a root panel nothing happens.
void KvAbsoluteLayoutContainerView::doAutoSize() {
  if (!rootPanel_) return;
  rootPanel_->doAutoSize();
  setContentWidth(rootPanel_->width());
  setContentHeight(rootPanel_->height());
  sizeCheck_ = {};
}

// --- the root panel ---

Ref<KvAbsoluteLayoutPanel> KvAbsoluteLayoutContainerView::defaultRootPanel() {
  // The panel does not scroll by itself; scrolling is left to the surface, which placeUnscaled
  // gives scroll bars as needed.
  auto panel = make<KvAbsoluteLayoutPanel>();
  panel->setHorizontalScrollPolicy("off"_n.text());
  panel->setVerticalScrollPolicy("off"_n.text());
  return panel;
}

// The panel goes onto the surface at once, so that a canvas that was never shown is saved whole.
void KvAbsoluteLayoutContainerView::setRootPanel(KvAbsoluteLayoutPanel* panel) {
  // The models and the selection refer to the old panel, so both go before the new one is used.
  // The tree is built again when rootModel is next called. Null is allowed: the next
  // commitProperties then puts a default panel in place.
  assign(rootPanel_, panel, "rootPanel"_n, [this] {
    rootModel_ = nullptr;
    surface().clearSelection();
    surface().setRootContainer(rootPanel_);
    rootPanelChanged_ = true;
    invalidateProperties();
  });
}

// A content panel does not become a child of the canvas: it goes to the surface, and the index has
// no effect.
Node* KvAbsoluteLayoutContainerView::addChildAt(Node* child, int index) {
  auto* panel = dynamic_cast<KvAbsoluteLayoutPanel*>(child);
  if (!panel) return PxWidget::addChildAt(child, index);
  setRootPanel(panel);
  return child;
}

void KvAbsoluteLayoutContainerView::setArrangement(const QString& arrangement) {
  // Only noted here and handed to the panel in commitProperties, because there may be no root
  // panel yet.
  assign(arrangement_, arrangement, "layout"_n, [this] {
    arrangementChanged_ = true;
    invalidateProperties();
  });
}

// While there is a root panel, its value answers for a "panel..." style, so changes made directly
// on the panel show here too.
Value KvAbsoluteLayoutContainerView::getStyle(Name name) const {
  const Name inner = rootPanel_ ? panelStyle(name) : Name();
  return inner ? rootPanel_->getStyle(inner) : PxWidget::getStyle(name);
}

void KvAbsoluteLayoutContainerView::setStyle(Name name, const Value& value) {
  // The value is also kept on the canvas under its full name, where getStyle finds it when there
  // is no root panel.
  if (const Name inner = rootPanel_ ? panelStyle(name) : Name()) rootPanel_->setStyle(inner, value);
  PxWidget::setStyle(name, value);
}

// --- the surface ---

Ref<IAppEditor> KvAbsoluteLayoutContainerView::makeSurface() const {
  return make<IAppEditor>();
}

// Safe to call at different times, including from setRootPanel before createChildren has run: the
// surface is made once and then reused.
IAppEditor& KvAbsoluteLayoutContainerView::surface() {
  if (editor_) return *editor_;
  editor_ = makeSurface();
  // The surface is left out of the ordinary layout because updateDisplay moves, scales and sizes
  // it.
  editor_->setIncludeInLayout(false);
  editor_->setEditorMode(isEditMode());
  // Scroll bars that come and go change the room for the content.
  for (const Name change : {"maxHorizontalScrollPositionChanged"_n, "maxVerticalScrollPositionChanged"_n})
    editor_->addEventListener(change, {this, &Component::invalidateDisplay});
  PxWidget::addChildAt(editor_, 0);
  return *editor_;
}

void KvAbsoluteLayoutContainerView::createChildren() {
  PxWidget::createChildren();
  // The surface must exist before the preferences are followed, since their handlers use editor_
  // without a check. A canvas that was already cleared no longer follows them.
  surface();
  addChrome(make<ContextMenuProxy>())->setLayout(this);
  if (!isClean_) followPreferences();
}

// The subscriptions are kept in watchers_, and clearAll ends them by emptying it. For the shared
// settings the canvas stores its own copy first and passes that on to the surface.
void KvAbsoluteLayoutContainerView::followPreferences() {
  Object* preferences = &SarvikLocalSettings::instance();
  auto follow = [&](Object* source, const char* member, std::function<void(const Value&)> take) {
    watchers_.push_back(watch(source, QString::fromLatin1(member), std::move(take)));
  };
  follow(&NavigationManagerAdapter::instance(), "applicationMode",
         [this](const Value&) { editor_->setEditorMode(isEditMode()); });
  follow(preferences, "enableAbsoluteLayoutContainerFeedbackFrame",
         [this](const Value& shown) { editor_->setEnableContainerFeedbackFrame(shown.toBoolean()); });
  follow(preferences, "nonvisualComponentLabelVisible",
         [this](const Value& shown) { editor_->setNonvisualComponentLabelVisible(shown.toBoolean()); });
  follow(preferences, "gridSettings", [this](const Value& settings) {
    setGridSettings(settings.as<GridSettingsModel>());
    editor_->setGridSettings(gridSettings_);
  });
  follow(preferences, "backgroundSettings", [this](const Value& settings) {
    setBackgroundSettings(settings.as<BackgroundSettingsModel>());
    editor_->setBackgroundSettings(backgroundSettings_);
    loadBackgroundPattern();
  });
  follow(preferences, "snappingToComponents", [this](const Value& snapping) {
    setSnappingToComponents(snapping.toBoolean());
    editor_->setSnappingToComponents(snappingToComponents_);
  });
  // This one stays on the canvas and is not passed to the surface.
  follow(preferences, "ignoreSnappingPoints",
         [this](const Value& ignored) { setIgnoreSnappingPoints(ignored.toBoolean()); });
}

// Loads a picture only for a pattern background that names one and has none yet, so settings that
// already hold their picture do not load it again.
void KvAbsoluteLayoutContainerView::loadBackgroundPattern() {
  const Ref<BackgroundSettingsModel> settings = backgroundSettings_;
  if (!settings || settings->type() != BackgroundSettingsModel::BACKGROUND_TYPE_PATTERN) return;
  if (settings->patternURL().isEmpty() || !settings->pattern.isNull()) return;
  try {
    // The callback holds the settings it was started for, so a late picture lands in those even if
    // the canvas has been given others meanwhile. Without a picture the pattern stays empty, but
    // the grid is still redrawn.
    ImageCache::named().get(convertAssetOrdToUrl(settings->patternURL(), *this), this,
                            [this, settings](const Ref<ImageData>& picture) {
                              if (picture) settings->pattern = picture->image();
                              editor_->updateGrid();
                            });
  } catch (const Error& error) {
    qWarning() << "The background pattern cannot be loaded:" << error.text();
  }
}

// The editor rests while something is dragged over it.
void KvAbsoluteLayoutContainerView::dragEntered() {
  // An editor that already rests is left as it is, so a second dragEnter during the same drag
  // changes nothing.
  if (!editor_ || !editor_->editorMode() || !stage()) return;
  editor_->setEditorMode(false);
  stage()->addEventListener("mouseUp"_n, {this, &View::dragEnded}, true);
}

void KvAbsoluteLayoutContainerView::dragEnded() {
  if (stage()) stage()->removeEventListener("mouseUp"_n, {this, &View::dragEnded}, true);
  // The mode is worked out anew instead of simply being switched on, since the application may
  // have changed its mode during the drag.
  editor_->setEditorMode(isEditMode());
}

// --- passes ---

void KvAbsoluteLayoutContainerView::commitProperties() {
  constexpr double browserDelay = 840;  // until a dock has finished moving
  PxWidget::commitProperties();
  // The panel comes first: the arrangement needs one to go to, and taking over a panel can itself
  // change the arrangement, which the next step then applies in the same pass.
  if (rootPanelChanged_) takeRootPanel();
  if (std::exchange(arrangementChanged_, false)) rootPanel_->setArrangement(arrangement_);
  if (!openPXFile_) return;
  after(browserDelay, this, [this] { browseStationGraphics(); });
  // Lowering the flag makes the request count once; the pass that this asks for stops at the check
  // above.
  setOpenPXFile(false);
}

void KvAbsoluteLayoutContainerView::takeRootPanel() {
  // A new panel normally brings its layout and label to the canvas. If the panel was taken away
  // from a canvas already in use, the default one that fills the gap must not overwrite what the
  // canvas has.
  const bool replacesLostOne = !rootPanel_ && initialized();
  if (!rootPanel_) setRootPanel(defaultRootPanel());
  // Lowered after setRootPanel, which raises it again when it puts in the default panel.
  rootPanelChanged_ = false;
  if (!replacesLostOne) {
    setArrangement(rootPanel_->arrangement());
    setLabel(rootPanel_->label());
  }
  // An outline that shows the inside of an edited group is left there; otherwise it moves to the
  // new panel's tree.
  if (outline_ && !outline_->insideEditedGroup()) changeVisualComponentsTree();
}

void KvAbsoluteLayoutContainerView::updateDisplay(QSizeF size) {
  PxWidget::updateDisplay(size);
  sizeCheck_.check(*this, "content", {contentWidth_, contentHeight_});
  // Both directions need a size in pixels. A width of 800 with a height of 100 percent still goes
  // to placeUnscaled, whatever the scale mode.
  const bool hasFixedSize = std::isnan(percentContentWidth_) && std::isnan(percentContentHeight_);
  if (hasFixedSize && scaleMode_ != PxScaleMode::NONE)
    placeScaled(size);
  else
    placeUnscaled(size);
  // Grid and masks depend on where the surface now lies, so they follow the placing.
  editor_->updateGrid();
  editor_->updateEditingGroupMasks();
}

static void placeSurface(IAppEditor& surface, const FittedView& view, QSizeF unscaled, Name scrollPolicy) {
  surface.setHorizontalScrollPolicy(scrollPolicy.text());
  surface.setVerticalScrollPolicy(scrollPolicy.text());
  surface.setScaleX(view.scaleX);
  surface.setScaleY(view.scaleY);
  surface.move(view.x, view.y);
  // The size set here includes the scale: content of 800 by 600 at a scale of 0.5 takes up 400 by
  // 300.
  surface.setActualSize(unscaled.width() * view.scaleX, unscaled.height() * view.scaleY);
}

// A size in pixels gives no room to a scroll bar: the bar would cut off content, and could undo its own
// cause.
void KvAbsoluteLayoutContainerView::placeUnscaled(QSizeF size) {
  placeSurface(*editor_, {}, size, "auto"_n);
  // Removes the tint that placeScaled may have left from an earlier pass.
  editor_->clearStyle("backgroundColor"_n);
  // With a room of 500 and bars of 16, 100 percent gives 500 - 16 - 1 = 483 and 50 percent gives
  // 250 - 16 - 1 = 233. A given 800 becomes 799. If neither is usable, the room less the bars is
  // taken. A room smaller than the bars would go below zero and is held at 0.
  auto extent = [](double room, double percent, double given, double bar) {
    const double fixed = ViewSizeCheck::isSound(given) ? given : room - bar;
    return std::max(0.0, (std::isnan(percent) ? fixed : room * percent / 100 - bar) - 1);
  };
  const Edges bars = editor_->viewMetricsAndPadding();
  editor_->setWorldSize(
      {extent(size.width(), percentContentWidth_, contentWidth_, bars.left + bars.right),
       extent(size.height(), percentContentHeight_, contentHeight_, bars.top + bars.bottom)});
}

void KvAbsoluteLayoutContainerView::placeScaled(QSizeF size) {
  // The world keeps the content's own size, and the scale alone fits it into the room, so scroll
  // bars are switched off.
  const QSizeF content = usableView({contentWidth_, contentHeight_}, size);
  placeSurface(*editor_, scaledView(scaleMode_, content, {QPointF(), size}, halign_, valign_), content,
               "off"_n);
  editor_->setWorldSize(content);
  // A faint green shows the scaled surface while editing. Outside edit mode the colour is cleared,
  // which also removes it after a change of mode.
  if (!isEditMode()) return editor_->clearStyle("backgroundColor"_n);
  editor_->setStyle("backgroundColor"_n, 0x00CC00);
  editor_->setStyle("backgroundAlpha"_n, 0.025);
}

// --- on and off the stage ---

StageContainer* KvAbsoluteLayoutContainerView::stageContainer() const {
  return stageContainer_;
}

bool KvAbsoluteLayoutContainerView::enableDockLowerLevel() const {
  return isEditMode();
}

void KvAbsoluteLayoutContainerView::stageChanged(Event& event) {
  constexpr double grace = 100;  // docking takes a canvas off the display for a moment
  // Either event calls off a check that is still waiting, so a canvas that returns within the
  // grace time is not cleared. The check also looks at the stage itself before it clears.
  stageCheck_.cancel();
  if (event.type() == "removedFromStage"_n) {
    stageCheck_ = after(grace, this, [this] {
      if (!stage()) clearAll();
    });
    return;
  }
  const IKVMLRuntime* runtime = KVMLRuntimeManager::instance().getRuntimeForObject(this, false);
  auto* shownOn = runtime ? dynamic_cast<ISarvikStageContainer*>(runtime->stageContainer()) : nullptr;
  // Without a stage container the earlier registration stays as it is. Otherwise the canvas leaves
  // the old registry before it enters the new one, so a move between containers does not leave it
  // in both.
  if (!shownOn) return;
  if (stageContainer_) stageContainer_->absoluteLayoutRegistry().unregisterCanvas(*this);
  stageContainer_ = shownOn;
  shownOn->absoluteLayoutRegistry().registerCanvas(*this);
}

// The outline is detached while the surface still has its content, because that step also clears
// the selection. The preferences are let go before the surface is cleared, so no later change
// reaches it. Once isClean_ is set, createChildren does not follow them again.
bool KvAbsoluteLayoutContainerView::clearAll() {
  if (stageContainer_) stageContainer_->absoluteLayoutRegistry().unregisterCanvas(*this);
  unregisterOutline();
  unregisterHierarchyNavigatorControl();
  watchers_.clear();
  if (editor_) editor_->clearAll();
  isClean_ = true;
  return true;
}

}  // namespace sarvik
