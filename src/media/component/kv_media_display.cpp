/*
 * Fits the media component's visible parts to its size: the bitmap's nine-slice grid, the
 * placeholder and a held widget. updateDisplay passes each new size on to them, while doAutoSize
 * goes the other way and takes the size from the measurement. A nine-slice grid and a kept aspect
 * ratio exclude each other, so setting one clears the other. Widgets can also switch scaling off,
 * or tie the wrapper's visibility to edit mode.
 */
#include "canvas/wrapper/component_container.h"
#include "dashboard/editing/snapping_point.h"
#include "dashboard/walks/parent_search.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "environment/preferences/local_settings.h"
#include "media/catalogue/component_manager.h"
#include "media/component/kv_media.h"
#include "media/component/media_placeholder.h"
#include "media/component/widget_holder.h"
#include "toolkit/visibility.h"

namespace sarvik {

void KvMedia::updateDisplay(QSizeF size) {
  TransparentPngLoader::updateDisplay(size);
  updateScale9();
  if (placeholder_) {
    placeholder_->setWidth(size.width());
    placeholder_->setHeight(size.height());
  }
  // Content that is no WidgetHolder, such as a picture, needs nothing more here.
  auto* holder = dynamic_cast<WidgetHolder*>(content());
  if (!holder) return;
  holder->setScaling(scaleContent());
  // Without scaling the holder covers the whole component from its origin, so the widget gets the
  // real size to lay itself out in.
  if (scaleContent()) return;
  holder->move(0, 0);
  holder->setActualSize(size.width(), size.height());
}

void KvMedia::doAutoSize() {
  measure();
  // Both numbers are taken before the first setter, so nothing that setWidth sets off can change
  // the height used.
  const QSizeF size(measuredWidth(), measuredHeight());
  setWidth(size.width());
  setHeight(size.height());
}

void KvMedia::showPlaceholder() {
  if (!placeholder_) placeholder_ = addChrome(make<MediaPlaceholder>());
  // Leaves the bare file name: "file:^img/a.png?v=2" becomes "a.png?v=2" after the first cut and
  // "a.png" after the last.
  placeholder_->setText(url_.section(u'/', -1).section(u':', -1).section(u'?', 0, 0));
  invalidateDisplay();
}

void KvMedia::hidePlaceholder() {
  // The member is emptied before the removal, so an updateDisplay during it finds no placeholder.
  if (placeholder_) removeChrome(std::exchange(placeholder_, nullptr));
}

// --- what widgets ask for ---

void KvMedia::setDisableScaling(bool disable) {
  if (disable == disableScaling()) return;
  // Read before scaleContentBefore_ changes. Disabling remembers this value and always turns
  // scaling off; enabling forgets the memory and sets this value again.
  const bool before = storedScaleContent();
  scaleContentBefore_ = disable ? std::optional(before) : std::nullopt;
  setScaleContent(before && !disable);
  announce("disableScaling"_n, !disable, disable);
}

void KvMedia::showInEditModeOnly() {
  const auto follow = [this](const Value&) { followMode(); };
  std::vector<Subscription> watchers;
  watchers.push_back(watch(&NavigationManagerAdapter::instance(), "applicationMode", follow));
  watchers.push_back(watch(&SarvikLocalSettings::instance(), "nonvisualComponentVisible", follow));
  // Replaces the watchers of an earlier call, so repeated calls do not add up.
  modeWatchers_ = std::move(watchers);
}

void KvMedia::followMode() {
  const Ref<SarvikComponentContainer> wrapper = findParentOfType<SarvikComponentContainer>(this);
  // It is the wrapper that is shown or hidden, not this component; outside a wrapper nothing
  // changes.
  if (!wrapper) return;
  setShown(*wrapper, NavigationManagerAdapter::instance().applicationMode() == u"edit" &&
                         SarvikLocalSettings::instance().nonvisualComponentVisible());
}

// --- nine slices ---

void KvMedia::setContentScale9(const Ref<Rectangle>& grid) {
  assign(contentScale9_, grid, "contentScale9"_n, [this] {
    // This cannot go round in circles: setMaintainAspectRatio calls back only when given true, and
    // then with no grid, which skips this line.
    if (contentScale9_) setMaintainAspectRatio(false);
    updateScale9();
  });
}

void KvMedia::setMaintainAspectRatio(bool maintain) {
  TransparentPngLoader::setMaintainAspectRatio(maintain);
  if (maintain) setContentScale9(nullptr);
}

void KvMedia::updateScale9() {
  // An empty rectangle takes a former grid off the bitmap. updateDisplay comes here too, so a
  // bitmap that appears after the grid was set still gets it.
  if (Bitmap* shown = bitmap()) shown->setScale9Grid(contentScale9_ ? contentScale9_->toRect() : QRectF());
}

bool KvMedia::isScale9Available() const {
  return !url().isEmpty() && !isWidgetFile(url());
}

void KvMedia::adjustSnappingPoints(const Ref<ObservableList>& points, const ResizeEvent& firstResize) {
  if (!points || !contentScale9_) return;
  const QRectF grid = contentScale9_->toRect();
  const QSizeF before(firstResize.oldWidth(), firstResize.oldHeight());
  for (const Value& item : points->toArray()) {
    auto* point = item.as<SnappingPoint>();
    // Other kinds of items are passed over. The two axes are tested apart, so one point may move
    // in both, in one or in neither.
    if (!point) continue;
    if (std::abs(point->x() - before.width()) < grid.right())
      point->setX(point->x() + width() - before.width());
    if (std::abs(point->y() - before.height()) < grid.bottom())
      point->setY(point->y() + height() - before.height());
  }
}

}  // namespace sarvik
