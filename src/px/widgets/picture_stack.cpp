/*
 * Keeps an image for each index in a map, one over the other, and switches which of them is
 * visible. load makes an image hidden and gives it a source, show reveals it, and a finished load
 * has them all placed again.
 */
#include "px/widgets/picture_stack.h"

#include "px/px_context.h"

namespace sarvik {

PictureStack::PictureStack(Keep keep) : keep_(keep) {
  setHorizontalScrollPolicy("off"_n.text());
  setVerticalScrollPolicy("off"_n.text());
  setAutoLayout(false);
}

void PictureStack::load(int index, const QString& asset) {
  if (asset.isEmpty() && !loaders_.contains(index)) return;
  const auto address = pictureAddress(asset, parent() ? *parent() : *this);
  if (!address) return;
  // The entry is made after the address is known, since other methods use each loader without a
  // null test.
  Ref<Image>& loader = loaders_[index];
  if (!loader) {
    loader = make<Image>();
    loader->setVisible(false);
    loader->setScaleContent(false);
    loader->addEventListener("complete"_n, {this, &PictureStack::loaded});
    addChild(loader);
  }
  loader->setSource(address->isEmpty() ? Value() : Value(*address));
}

void PictureStack::unloadFrom(int index) {
  // The indices may have gaps: with 0, 2 and 5 loaded, unloadFrom(1) empties 2 and 5. Their
  // loaders stay for reuse.
  for (auto entry = loaders_.lower_bound(index); entry != loaders_.end(); ++entry)
    entry->second->setSource({});
}

bool PictureStack::hasPicture(int index) const {
  const auto found = loaders_.find(index);
  return found != loaders_.end() && found->second->content();
}

void PictureStack::show(int index) {
  const auto found = loaders_.find(index);
  Image* wanted = found == loaders_.end() ? nullptr : found->second.get();
  if (shown_ && shown_.get() != wanted) shown_->setVisible(false);
  shown_ = wanted;
  if (wanted) wanted->setVisible(true);
}

QSizeF PictureStack::largestSize() const {
  QSizeF size(0, 0);
  for (const auto& [index, loader] : loaders_)
    size = size.expandedTo({loader->contentWidth(), loader->contentHeight()});
  return size;
}

void PictureStack::loaded() {
  invalidateDisplay();
  dispatch("complete"_n);
}

void PictureStack::updateDisplay(QSizeF size) {
  Container::updateDisplay(size);
  for (const auto& [index, loader] : loaders_) {
    const QSizeF picture(loader->contentWidth(), loader->contentHeight());
    // In a stack 100 wide, a picture of 140 leaves -40: Middle puts it at -20 and cuts both sides.
    // TopLeft widens the room to 140, so it starts at 0.
    const QSizeF free = (keep_ == Keep::TopLeft ? size.expandedTo(picture) : size) - picture;
    loader->move(std::round(free.width() / 2), std::round(free.height() / 2));
    loader->setActualSize(picture.width(), picture.height());
  }
}

}  // namespace sarvik
