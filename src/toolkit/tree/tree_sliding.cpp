/*
 * Moves and fades rows from one shared state, slide_, which is set only while a slide runs.
 * startSlide() sets it and calls unfold() before it reads the range from first up to, but without,
 * end; a tween then drives shown between 0 and 1. The layout methods take off the hidden height,
 * and endSlide() clears the state.
 */
#include "toolkit/effects/tween.h"
#include "toolkit/tree/tree.h"

// While an item opens or closes, the rows after its branch slide, and those of the branch fade as they are
// uncovered or covered.
namespace sarvik {

void Tree::startSlide(const Value& item) {
  constexpr double duration = 200;
  const bool opens = isItemOpen(item);
  slide_ = Slide{.item = item.object(), .shown = opens ? 0.0 : 1.0};
  unfold();
  if (!slide_) return;
  if (slide_->first == slide_->end) return endSlide();
  const auto read = [this] { return slide_->shown; };
  const auto write = [this](double shown) {
    if (slide_) slide_->shown = shown;
    invalidateDisplay();
  };
  const auto end = [this] { endSlide(); };
  Tween::start(this, duration, {{.member = "slide"_n, .to = opens ? 1.0 : 0.0, .read = read, .write = write}},
               {.onEnd = end});
}

void Tree::findSlidingRows() {
  if (!slide_) return;
  // An item that isn't found gives row -1 and the empty range 0 to 0, which startSlide() ends at
  // once.
  const int row = slide_->item ? items().getItemIndex(slide_->item) : -1;
  slide_->first = row + 1;
  slide_->end = row < 0 ? 0 : endOfBranch(row);
}

void Tree::endSlide() {
  if (!slide_) return;
  // slide_ is emptied before unfold() runs, so that findSlidingRows() has nothing to do from then
  // on.
  const bool hasClosed = !isItemOpen(std::exchange(slide_, {})->item);
  if (hasClosed) unfold();
  invalidateDisplay();
}

// Of a long branch only as much as can be in view.
double Tree::slideLength() const {
  const double height = ListView::itemRect(slide_->end).top() - ListView::itemRect(slide_->first).top();
  return std::min(height, rowsRect().height());
}

QSizeF Tree::contentExtent() {
  return ListView::contentExtent() - QSizeF(0, hiddenHeight());
}

QRectF Tree::itemRect(int index) const {
  return ListView::itemRect(index).translated(0, slide_ && index >= slide_->end ? -hiddenHeight() : 0);
}

std::pair<int, int> Tree::itemsWithin(const QRectF& view) const {
  // Rows after the branch are drawn higher than the base class knows, so it is asked for a taller
  // view.
  return ListView::itemsWithin(view.adjusted(0, 0, 0, hiddenHeight()));
}

void Tree::updateDisplay(QSizeF size) {
  ListView::updateDisplay(size);
  // With three rows of 20 and shown at 0.5, the edge lies 30 below the opened row: the first is
  // uncovered fully, the second by half, with an alpha of 0.25, and the third is hidden.
  const double edge = slide_ ? itemRect(slide_->first - 1).bottom() + slide_->shown * slideLength() : 0;
  for (const Ref<ListRow>& row : rows()) {
    const QRectF rect = itemRect(row->index());
    const bool slides = slide_ && row->index() >= slide_->first && row->index() < slide_->end;
    const double uncovered = slides ? std::clamp((edge - rect.top()) / rect.height(), 0.0, 1.0) : 1;
    row->setAlpha(uncovered * uncovered);
    row->showSilently(uncovered > 0);
  }
}

}  // namespace sarvik
