/*
 * Paints a tree of nodes onto an image, either whole or, when given a damaged area, only the parts
 * in it. A Place is handed down by value from parent to child and gathers transform, opacity and
 * clip, so siblings can't disturb each other. Nodes with a plain look are painted directly; the
 * others are first rendered to a picture by a second TreePainter and then drawn as one. The clip
 * last set on the QPainter is remembered in limit_, which saves setting it again.
 */
#include "toolkit/tree_painter.h"

#include "toolkit/component.h"
#include "toolkit/damaged_area.h"
#include "toolkit/node_look.h"
#include "toolkit/picture_cache.h"
#include "toolkit/pixels.h"

namespace sarvik {

void addClip(TreePainter::Place& place, const QRectF& clip) {
  const QRectF mapped = place.transform.mapRect(clip);
  // Without rotation or shear the clip is rounded to whole pixels, so clips that share an edge
  // neither overlap nor leave a gap. An extent from 10.4 to 20.6 becomes 10 to 21, that is pixels
  // 10 to 20, since the corners of a QRect are inclusive.
  if (place.transform.type() <= QTransform::TxScale) {
    const QPoint topLeft = mapped.topLeft().toPoint(), bottomRight = mapped.bottomRight().toPoint();
    place.clip &= QRect(topLeft, bottomRight - QPoint(1, 1));
    return;
  }
  QPainterPath outline;
  outline.addRect(clip);
  outline = place.transform.map(outline);
  place.turnedClip = place.turnedClip.isEmpty() ? outline : place.turnedClip.intersected(outline);
  // The upright clip is narrowed as well, by the box around the turned one, so that nodes wholly
  // outside can still be skipped.
  place.clip &= pixelsAround(mapped);
}

TreePainter::TreePainter(QImage& surface, const DamagedArea* area)
    : painter_(&surface), surface_(surface.rect()), area_(area) {
  painter_.setRenderHint(QPainter::Antialiasing);
}

void TreePainter::clear(const QColor& color) {
  // Source mode replaces the pixels along with their alpha; a translucent colour would otherwise
  // mix with the old picture. This needs an area to clear.
  painter_.setCompositionMode(QPainter::CompositionMode_Source);
  area_->eachAt(surface_, [&](const QRect& part) { painter_.fillRect(part, color); });
  painter_.setCompositionMode(QPainter::CompositionMode_SourceOver);
}

void TreePainter::paint(const Node& node, const Place& parent) {
  if (!node.visible_ || node.alpha_ == 0 || (area_ && !area_->touches(node.treeArea_))) return;
  // A mask isn't painted in its own place; render() uses it for the node that it covers.
  if (node.look_ && node.look_->masked) return;
  Place own = parent;
  own.transform = node.matrix() * parent.transform;
  own.opacity *= node.alpha_;
  if (node.look_ && node.look_->flattens())
    paintFlattened(node, own);
  else
    paintContent(node, own);
}

void TreePainter::paintContent(const Node& node, const Place& own) {
  paintOwn(node, own);
  const Node::Children& children = node.children();
  for (const Ref<Node>& child : children.behind) paint(*child, own);
  if (!children.content.empty()) {
    Place content = own;
    // The clip is mapped by the node's own transform, before childrenToOwn() is added, so it stays
    // put when the content is moved beneath it.
    if (const std::optional<QRectF> clip = node.childrenClip()) addClip(content, *clip);
    content.transform = node.childrenToOwn() * own.transform;
    if (!content.clip.isEmpty())
      for (const Ref<Node>& child : children.content) paint(*child, content);
  }
  for (const Ref<Node>& child : children.above) paint(*child, own);
}

void TreePainter::paintOwn(const Node& node, const Place& own) {
  auto paintWithin = [&](const QRect& limit) {
    limitTo(limit, own);
    painter_.setTransform(own.transform);
    painter_.setOpacity(own.opacity);
    if (node.drawing_) area_ ? node.drawing_->paintKept(painter_) : node.drawing_->paint(painter_);
    node.paint(painter_);
  };
  if (!area_) return paintWithin(own.clip);
  // If the node's area lies wholly in a damaged part, the limit is the whole surface. It is then
  // the same for one such node after another, and limitTo() can return early.
  area_->eachAt(node.ownArea_ & own.clip,
                [&](const QRect& part) { paintWithin(part == node.ownArea_ ? surface_ : part); });
}

void TreePainter::limitTo(const QRect& rect, const Place& place) {
  const bool isTurned = !place.turnedClip.isEmpty();
  // Turned clips aren't compared, so one is set anew each time and also forces a new clip after
  // it. The clip is in pixels of the surface, hence the reset transform, and callers must set
  // theirs afterwards.
  if (rect == limit_ && !isTurned && !limitIsTurned_) return;
  painter_.resetTransform();
  painter_.setClipRect(rect);
  if (isTurned) painter_.setClipPath(place.turnedClip, Qt::IntersectClip);
  limit_ = rect;
  limitIsTurned_ = isTurned;
}

// --- looks that need a picture of the whole ---

namespace {

QPainter::CompositionMode compositionMode(const QString& blendMode) {
  static const QHash<QString, QPainter::CompositionMode> modes{
      {QStringLiteral("multiply"), QPainter::CompositionMode_Multiply},
      {QStringLiteral("screen"), QPainter::CompositionMode_Screen},
      {QStringLiteral("overlay"), QPainter::CompositionMode_Overlay},
      {QStringLiteral("darken"), QPainter::CompositionMode_Darken},
      {QStringLiteral("lighten"), QPainter::CompositionMode_Lighten},
      {QStringLiteral("add"), QPainter::CompositionMode_Plus},
      {QStringLiteral("difference"), QPainter::CompositionMode_Difference},
      {QStringLiteral("hardlight"), QPainter::CompositionMode_HardLight},
  };
  return modes.value(blendMode, QPainter::CompositionMode_SourceOver);
}

double scaleOf(const QTransform& transform) {
  // The mean scale by area: 2 across and 8 down give 4. A mirroring transform has a negative
  // determinant, hence the abs.
  return std::sqrt(std::abs(transform.determinant()));
}

}  // namespace

void TreePainter::paintFlattened(const Node& node, const Place& own) {
  const Picture* picture = area_ ? PictureCache::find(&node) : nullptr;
  Picture fresh;
  if (!picture) {
    const int reach = node.look_->reach(scaleOf(own.transform)) + 1;
    const QRect inner = pixelsAround(own.transform.mapRect(node.bounds(&node)));
    // Content just outside the clip can still throw a shadow or blur into it, so the clip is first
    // widened by the reach. The second widening leaves room for what the filters spread beyond the
    // content. With a reach of 6, a clip from 0 to 100 takes content from -6 to 106 in a picture
    // from -12 to 112.
    const QRect rect = (inner & own.clip.adjusted(-reach, -reach, reach, reach)).adjusted(-reach, -reach, reach, reach);
    if (inner.isEmpty()) return;
    fresh = {render(node, own.transform, rect), rect.topLeft(), own.transform};
    if (area_) PictureCache::keep(&node, fresh);
    picture = &fresh;
  }

  auto paintWithin = [&](const QRect& limit) {
    limitTo(limit, own);
    // The picture is already in pixels of the surface. Opacity is applied to it as a whole, so
    // overlapping children don't show through each other.
    painter_.resetTransform();
    painter_.setOpacity(own.opacity);
    painter_.setCompositionMode(compositionMode(node.look_->blendMode));
    painter_.drawImage(picture->origin, picture->image);
    painter_.setCompositionMode(QPainter::CompositionMode_SourceOver);
  };
  area_ ? area_->eachAt(node.treeArea_, paintWithin) : paintWithin(own.clip);
}

QImage TreePainter::render(const Node& node, const QTransform& transform, const QRect& rect, bool smooth) {
  QImage image(rect.size(), QImage::Format_ARGB32_Premultiplied);
  if (image.isNull()) return image;
  image.fill(Qt::transparent);
  const QTransform toImage = transform * QTransform::fromTranslate(-rect.left(), -rect.top());
  {
    TreePainter painter(image);
    painter.painter_.setRenderHint(QPainter::SmoothPixmapTransform, smooth);
    painter.paintContent(node, {toImage, image.rect(), {}, 1});
  }
  if (!node.look_) return image;

  const Node::Look& look = *node.look_;
  if (!look.colorTransform.isIdentity()) look.colorTransform.apply(image);
  for (const Ref<Filter>& filter : look.filters) filter->apply(image, scaleOf(transform));
  if (const Node* mask = look.mask) {
    // From the mask's coordinates to the stage, from there into the node's and on to the image, so
    // the mask may sit anywhere in the tree.
    const QTransform maskToImage = mask->toStage() * node.toStage().inverted() * toImage;
    const bool byShape = mask->drawing_ && !dynamic_cast<const Component*>(mask);
    QImage cover;
    if (byShape) {
      cover = QImage(rect.size(), QImage::Format_ARGB32_Premultiplied);
      cover.fill(Qt::transparent);
      QPainter painter(&cover);
      painter.setTransform(maskToImage);
      mask->drawing_->paintShape(painter);
    } else {
      cover = render(*mask, maskToImage, image.rect(), smooth);
    }
    QPainter painter(&image);
    // Keeps the image in proportion to the alpha of the cover: half where that is half, nothing
    // where it is empty.
    painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
    painter.drawImage(0, 0, cover);
  }
  return image;
}

}  // namespace sarvik
