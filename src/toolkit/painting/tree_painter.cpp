/*
 * Paints a tree of nodes into an image, either all of it or just the damaged parts of an area.
 * paint() goes down the tree with a Place, which carries the transform, clip and opacity gathered
 * so far. Nodes whose look needs it are first painted into a picture of their own by a further
 * TreePainter, then coloured, filtered and masked, and laid down as one. With an area the painter
 * relies on the pixels recorded in the nodes, so these must be up to date before it starts.
 */
#include "toolkit/painting/tree_painter.h"

#include "core/error.h"
#include "toolkit/component.h"
#include "toolkit/painting/damaged_area.h"
#include "toolkit/painting/node_look.h"
#include "toolkit/painting/picture_cache.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/within_view.h"

namespace sarvik {

// Without an area everything is painted. `origin` is where the surface's corner lies in the pixels
// that the nodes' areas are recorded in, so those areas are moved back by it before use.
TreePainter::TreePainter(QImage& surface, const DamagedArea* area, QPoint origin)
    : painter_(&surface), surface_(surface.rect()), area_(area), origin_(origin) {
  painter_.setRenderHint(QPainter::Antialiasing);
}

void TreePainter::clear(const QColor& color) {
  // Source replaces pixels instead of blending, without which clearing to transparent would change
  // nothing. Needs an area.
  painter_.setCompositionMode(QPainter::CompositionMode_Source);
  area_->eachAt(surface_, [&](const QRect& part) { painter_.fillRect(part, color); });
  painter_.setCompositionMode(QPainter::CompositionMode_SourceOver);
}

void TreePainter::paint(const Node& node, const Place& parent) {
  if (!node.visible_ || node.alpha_ == 0 || (area_ && !area_->touches(node.treeArea_.translated(-origin_))))
    return;
  // A node that serves as a mask shows only through what it masks, in applyLook().
  if (node.look_ && (node.look_->masked || node.look_->isCovered)) return;
  Place own = parent;
  // In Qt the left matrix applies first: from the node to its parent, then on to the surface.
  own.transform = node.matrix() * parent.transform;
  own.opacity *= node.alpha_;
  if (!isPaintable(own.transform)) return;
  if (node.look_ && node.look_->flattens())
    paintFlattened(node, own);
  else
    paintContent(node, own);
}

// From back to front: the node itself, the children behind, the content, the children above. Only
// the content is subject to childrenClip() and childrenToOwn().
void TreePainter::paintContent(const Node& node, const Place& own) {
  paintOwn(node, own);
  const Node::Children& children = node.children();
  for (const Ref<Node>& child : children.behind) paint(*child, own);
  if (!children.content.empty()) {
    const std::optional<QRectF> clip = node.childrenClip();
    // The clip is in the node's own coordinates and is therefore mapped by own.transform below,
    // not by this one.
    const QTransform transform = node.childrenToOwn() * own.transform;
    if (!clip)
      paintAll(children.content, {transform, own.clip, own.opacity});
    else if (isUpright(own.transform))
      paintAll(children.content, {transform, own.clip & clipPixels(own.transform, *clip), own.opacity});
    else
      paintTurned(node, own, *clip);
  }
  for (const Ref<Node>& child : children.above) paint(*child, own);
}

void TreePainter::paintAll(const std::vector<Ref<Node>>& nodes, const Place& parent) {
  if (!parent.clip.isEmpty())
    for (const Ref<Node>& node : nodes) paint(*node, parent);
}

// The content of a container that is turned and clips it: by way of a picture, whose edges are cut softly.
// (The painter's own clip paths leave wrong pixels where they meet the edge of a damaged part.)
void TreePainter::paintTurned(const Node& node, const Place& own, const QRectF& clip) {
  // Cut to what may be seen, so the picture is never larger than the clip.
  const QRect rect = clipPixels(own.transform, clip) & own.clip;
  if (rect.isEmpty() || (area_ && !area_->touches(rect))) return;
  const QTransform toPicture = own.transform * QTransform::fromTranslate(-rect.left(), -rect.top());
  QImage picture(rect.size(), QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return;
  picture.fill(Qt::transparent);
  // The opacity goes into the content here, so the finished picture is laid down with 1; otherwise
  // it would count twice.
  TreePainter(picture).paintAll(node.children().content,
                                {node.childrenToOwn() * toPicture, picture.rect(), own.opacity});
  QPainterPath outside, inside;
  outside.addRect(picture.rect());
  inside.addRect(clip);
  // By the odd-even rule the two outlines together cover what lies outside the clip. Erasing that,
  // with soft edges, leaves the clipped content.
  outside.addPath(toPicture.map(inside));
  QPainter eraser(&picture);
  eraser.setRenderHint(QPainter::Antialiasing);
  eraser.setCompositionMode(QPainter::CompositionMode_DestinationOut);
  fillWithinView(eraser, outside, Qt::black);
  eraser.end();
  paintPicture(picture, rect, own.clip, 1);
}

void TreePainter::paintPicture(const QImage& picture, const QRect& place, const QRect& clip, double opacity) {
  paintParts(place, clip, [&] {
    // The picture is already in pixels of the surface, so no transform may apply to it.
    painter_.resetTransform();
    painter_.setOpacity(opacity);
    painter_.drawImage(place.topLeft(), picture);
  });
}

void TreePainter::paintOwn(const Node& node, const Place& own) {
  // Without an area the recorded pixels are not consulted, and the whole surface counts as reach.
  paintParts(area_ ? node.ownArea_.translated(-origin_) : surface_, own.clip, [&] {
    painter_.setTransform(own.transform);
    painter_.setOpacity(own.opacity);
    if (node.drawing_) {
      if (keepsDrawings_)
        node.drawing_->paintKept(painter_);
      else
        node.drawing_->paint(painter_);
    }
    guard(&node, [&] { node.paint(painter_); });
  });
}

// Once for each damaged part, or once for all. The painter's limit stays as it is where that makes no
// difference to what is painted, which lies within `reach`.
template <class Paint>
void TreePainter::paintParts(const QRect& reach, const QRect& clip, Paint paint) {
  const auto paintWithin = [&](const QRect& limit) {
    // Changing the clip is skipped if it makes no difference within reach: going from 800 to 400
    // pixels wide does not matter to a node in the first 100. This holds only as long as nothing
    // else sets the painter's clip.
    if ((limit & reach) != (limit_ & reach)) {
      limit_ = limit;
      // A clip is taken in the painter's current coordinates, and these limits are pixels. So each
      // `paint` has to set its own transform again.
      painter_.resetTransform();
      painter_.setClipRect(limit);
    }
    paint();
  };
  if (!area_) return paintWithin(clip);
  // `paint` may run several times for one node, once for each part, and must draw the same each
  // time.
  area_->eachAt(reach & clip, [&](const QRect& damaged) { paintWithin(damaged & clip); });
}

// --- looks that need a picture of the whole ---

namespace {

// About 67 million, such as 8192 by 8192, which take 256 MiB at four bytes each.
constexpr qint64 mostPixelsAtOnce = 1 << 26;

const QMap<QString, QPainter::CompositionMode>& compositionModes() {
  static const QMap<QString, QPainter::CompositionMode> modes{
      {QStringLiteral("normal"), QPainter::CompositionMode_SourceOver},
      {QStringLiteral("multiply"), QPainter::CompositionMode_Multiply},
      {QStringLiteral("screen"), QPainter::CompositionMode_Screen},
      {QStringLiteral("overlay"), QPainter::CompositionMode_Overlay},
      {QStringLiteral("darken"), QPainter::CompositionMode_Darken},
      {QStringLiteral("lighten"), QPainter::CompositionMode_Lighten},
      {QStringLiteral("add"), QPainter::CompositionMode_Plus},
      {QStringLiteral("difference"), QPainter::CompositionMode_Difference},
      {QStringLiteral("hardlight"), QPainter::CompositionMode_HardLight},
  };
  return modes;
}

}  // namespace

QStringList TreePainter::blendModes() {
  return compositionModes().keys();
}

void TreePainter::paintFlattened(const Node& node, const Place& own) {
  // Affects only how the finished picture meets what is beneath, since the content has a painter
  // of its own. Unknown names count as normal. It is set back at the end because the nodes that
  // follow use the same painter.
  painter_.setCompositionMode(
      compositionModes().value(node.look_->blendMode, QPainter::CompositionMode_SourceOver));
  if (!area_) {
    paintWhole(node, own);
  } else if (const Picture* kept = PictureCache::find(&node)) {
    // Kept pictures have their origin in the recorded pixels, not in those of this surface, which
    // may be a window with another corner.
    paintPicture(kept->image, QRect(kept->origin - origin_, kept->image.size()),
                 own.clip & node.treeArea_.translated(-origin_), own.opacity);
  } else {
    paintDamagedParts(node, own);
  }
  painter_.setCompositionMode(QPainter::CompositionMode_SourceOver);
}

void TreePainter::paintWhole(const Node& node, const Place& own) {
  const int reach = node.look_->reach(own.transform);
  // What lies outside the clip by up to the reach can still be drawn into it by a filter, so that
  // much is included; the outer growth gives the filters room. With reach 10, clip 0 to 100 and
  // content 0 to 500, the picture goes from -10 to 120.
  const QRect rect =
      grown(pixelsAround(own.transform.mapRect(node.bounds(&node))) & grown(own.clip, reach), reach);
  if (!rect.isEmpty()) paintPicture(render(node, own.transform, rect), rect, own.clip, own.opacity);
}

// Only windows around the damaged parts are painted and filtered, wide enough for what the filters draw into
// them. Where that is the whole, it is kept.
void TreePainter::paintDamagedParts(const Node& node, const Place& own) {
  constexpr qint64 fewPixels = 100 * 100;
  const int reach = node.look_->paintedReach;
  const QRect place = node.treeArea_.translated(-origin_), rect = grown(place, reach);
  // Multiplied in 64 bits, as the product of two ints could overflow.
  const qint64 pixels = qint64(rect.width()) * rect.height();
  if (pixels > mostPixelsAtOnce) return;
  QImage content(rect.size(), QImage::Format_ARGB32_Premultiplied);
  if (content.isNull()) return;

  DamagedArea windows(rect.size());
  area_->eachAt(
      place, [&](const QRect& part) { windows.add(grown(part & place, reach).translated(-rect.topLeft())); });
  windows.settle();
  // Small nodes and those with cacheAsBitmap are painted whole, which is what lets the picture be
  // kept below.
  if (pixels <= fewPixels || node.look_->cacheAsBitmap) windows.addAll();
  const QTransform toContent = own.transform * QTransform::fromTranslate(-rect.left(), -rect.top());
  {
    // The corner of the content is passed as origin, so the areas of the nodes inside still match.
    // The block ends the painter before the content is read.
    TreePainter painter(content, &windows, origin_ + rect.topLeft());
    painter.keepsDrawings_ = keepsDrawings_ && !node.look_->cacheAsBitmap;
    painter.clear(Qt::transparent);
    // The node's opacity is left out here and given to the finished picture, so that overlapping
    // children do not show through each other.
    painter.paintContent(node, {toContent, content.rect()});
  }

  windows.eachAt(content.rect(), [&](const QRect& window) {
    const bool isWhole = window.size() == rect.size();
    QImage piece = isWhole ? std::move(content) : content.copy(window);
    applyLook(node, toContent * QTransform::fromTranslate(-window.left(), -window.top()), piece, true);
    const QRect at = window.translated(rect.topLeft());
    // Near its border a window lacks what lies beyond, and the filters go wrong there. So only the
    // inside is shown: damage at 40 to 59 with reach 5 is painted from 35 to 64, and 40 to 59 of
    // it are used.
    paintPicture(piece, at, own.clip & grown(at, -reach), own.opacity);
    if (isWhole) PictureCache::keep(&node, {piece, at.topLeft() + origin_, own.transform});
  });
}

// Gives a null image if it would be too large, is magnified too much or cannot be allocated;
// render() passes that on.
QImage TreePainter::renderContent(const Node& node, const QTransform& transform, const QRect& rect,
                                  bool smooth) {
  if (qint64(rect.width()) * rect.height() > mostPixelsAtOnce || !isPaintable(transform)) return {};
  QImage image(rect.size(), QImage::Format_ARGB32_Premultiplied);
  if (image.isNull()) return image;
  image.fill(Qt::transparent);
  const QTransform toImage = transform * QTransform::fromTranslate(-rect.left(), -rect.top());
  {
    TreePainter painter(image);
    painter.painter_.setRenderHint(QPainter::SmoothPixmapTransform, smooth);
    painter.paintContent(node, {toImage, image.rect()});
  }
  return image;
}

QImage TreePainter::render(const Node& node, const QTransform& transform, const QRect& rect, bool smooth) {
  QImage image = renderContent(node, transform, rect, smooth);
  if (node.look_ && !image.isNull())
    applyLook(node, transform * QTransform::fromTranslate(-rect.left(), -rect.top()), image, smooth);
  return image;
}

// The order matters: the filters work on the changed colours, and the mask comes last, so that it
// also cuts what the filters have drawn around the node.
void TreePainter::applyLook(const Node& node, const QTransform& toImage, QImage& image, bool smooth) {
  const Node::Look& look = *node.look_;
  if (!look.colorTransform.isIdentity()) look.colorTransform.apply(image);
  for (const Ref<Filter>& filter : look.filters) filter->apply(image, look.filterScale(toImage));
  const Node* mask = look.mask;
  // Masks may lead back to each other, and render() below would then never end. A mask that is
  // already at work is skipped, and its mark is left to the outer call, which clears it.
  if (!mask || std::exchange(mask->look_->isAtWork, true)) return;

  // From the mask to the stage, back into the node and on to the image, so the mask keeps its
  // place on the node even if the image has another scale than the stage.
  const QTransform maskToImage = mask->toStage() * node.toStage().inverted() * toImage;
  QImage cover;
  // Such a mask counts by its drawing alone; any other is rendered with its children and its own
  // look.
  if (mask->drawing_ && !dynamic_cast<const Component*>(mask)) {
    cover = QImage(image.size(), QImage::Format_ARGB32_Premultiplied);
    cover.fill(Qt::transparent);
    QPainter painter(&cover);
    painter.setTransform(maskToImage);
    mask->drawing_->paintShape(painter);
  } else {
    cover = render(*mask, maskToImage, image.rect(), smooth);
  }
  mask->look_->isAtWork = false;
  QPainter painter(&image);
  // Keeps each pixel in proportion to the cover's alpha. The cover is as large as the image,
  // because pixels it is not drawn on would stay as they are.
  painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
  painter.drawImage(0, 0, cover);
}

}  // namespace sarvik
