#include "toolkit/transitions/page_transition.h"

#include <QPainter>

#include "core/class_info.h"
#include "toolkit/container.h"
#include "toolkit/painting/compositing.h"
#include "toolkit/painting/painting.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/passes.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(PageTransition, Effect, "");

namespace {

// A page in the pixels of the screen. It is taken when it is first painted, so a stack that is not seen takes
// none, and again as long as the page may not be laid out.
class Snapshot {
 public:
  explicit Snapshot(Node& page) : page_(&page) {}
  Node* page() const { return page_; }
  bool isTaken() const { return !image_.isNull(); }

  const QImage& image(QSize size) {
    if (!page_ || page_->ownSize().isEmpty() || (isFinal_ && image_.size() == size)) return image_;
    const QSizeF own = page_->ownSize();
    image_ = renderToImage(*page_, size,
                           QTransform::fromScale(size.width() / own.width(), size.height() / own.height()));
    if (page_->alpha() < 1 && !image_.isNull())
      ColorTransform{.multipliers = {1, 1, 1, page_->alpha()}}.apply(image_);
    isFinal_ = Passes::instance().isIdle();
    return image_;
  }

 private:
  WeakRef<Node> page_;
  QImage image_;
  bool isFinal_ = false;
};

// Stands where the pages would, and takes the pointer in their place.
class Curtain : public Node {
 public:
  Curtain(const PageTransition& transition, const Container& stack, Node& leaving, Node& coming)
      : transition_(transition),
        leaving_(leaving),
        coming_(coming),
        order_{stack.getChildIndex(&leaving), stack.getChildIndex(&coming), stack.numChildren()} {}

  void moveOn(double way) {
    way_ = way;
    // The page that comes has no place before its first layout.
    const Node* page = way == 0 ? leaving_.page() : coming_.page();
    if (page && parent())
      area_ = (page->matrix() * parent()->childrenToOwn()).mapRect(QRectF(QPointF(), page->ownSize()));
    damage();
  }

  QRectF drawnBounds() const override { return area_; }
  bool containsPoint(QPointF local) const override { return area_.contains(local); }

  void paint(QPainter& painter) const override {
    if (area_.isEmpty()) return;
    painter.save();
    const QSize size = enterPixels(painter);
    painter.setClipRect(QRect(QPoint(), size), Qt::IntersectClip);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    if (way_ == 0) {
      // Two frames stand still, and each takes one snapshot.
      if (leaving_.isTaken()) coming_.image(size);
      painter.drawImage(0, 0, leaving_.image(size));
    } else {
      const PageScene scene{painter, size,   leaving_.image(size),     coming_.image(size),
                            way_,    order_, transition_.numColumns(), transition_.direction()};
      if (!scene.leaving.isNull() && !scene.coming.isNull()) paintMotion(transition_.motion(), scene);
    }
    painter.restore();
  }

 protected:
  // Who swipes on before the page has arrived means that page.
  Object* eventParent() const override { return coming_.page() ? coming_.page() : parent(); }

 private:
  // From here on the painter counts in pixels of the snapshots, whose size is returned. Where the stack
  // stands upright those are the screen's own.
  QSize enterPixels(QPainter& painter) const {
    constexpr int longest = 4096;
    const QTransform screen = painter.transform();
    const QRect pixels = clipPixels(screen, area_);
    const QSize size = pixels.size().boundedTo({longest, longest}).expandedTo({1, 1});
    if (screen.type() <= QTransform::TxScale && screen.m11() > 0 && screen.m22() > 0 &&
        size == pixels.size()) {
      painter.setTransform(QTransform::fromTranslate(pixels.x(), pixels.y()));
    } else {
      painter.translate(area_.topLeft());
      painter.scale(area_.width() / size.width(), area_.height() / size.height());
    }
    return size;
  }

  const PageTransition& transition_;
  mutable Snapshot leaving_, coming_;
  PageScene::Order order_;
  QRectF area_;
  double way_ = 0;
};

class CurtainLook : public Effect::Look {
 public:
  CurtainLook(const PageTransition& transition, Container& stack, Node& leaving, Node& coming)
      : curtain_(make<Curtain>(transition, stack, leaving, coming)), coming_(&coming) {
    stack.addChrome(curtain_);
    Painting::setCovered(coming, true);
  }

  ~CurtainLook() override {
    if (coming_) Painting::setCovered(*coming_, false);
    if (curtain_->parent()) curtain_->parent()->removeChrome(curtain_);
  }

  void show(double way) override { curtain_->moveOn(way); }

 private:
  Ref<Curtain> curtain_;
  WeakRef<Node> coming_;
};

}  // namespace

void PageTransition::playFor(Component& page, Trigger trigger) {
  if (trigger == Trigger::Hide) {
    stop();
    leaving_ = &page;
    // The time that the new page takes to be built is not taken from the transition.
    callLater(this, [this] {
      leaving_ = nullptr;
      rewind();
    });
  } else if (leaving_ && leaving_ != &page && leaving_->parent() == page.parent()) {
    if (page.parent() && isOnView(*page.parent())) Effect::playFor(page, trigger);
    leaving_ = nullptr;
  }
}

std::unique_ptr<Effect::Look> PageTransition::lookOf(Node& page, Trigger) const {
  auto* stack = dynamic_cast<Container*>(page.parent());
  return stack && leaving_ ? std::make_unique<CurtainLook>(*this, *stack, *leaving_, page) : nullptr;
}

}  // namespace sarvik
