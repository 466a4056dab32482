#pragma once

#include <QPainter>

#include "toolkit/node.h"

namespace sarvik {

class DamagedArea;

// Paints nodes with everything below them onto an image.
class TreePainter {
 public:
  // With an area only what lies in it is painted; the nodes' own areas must be up to date then. Those count
  // in pixels of the screen, where the surface's corner stands at `origin`.
  explicit TreePainter(QImage& surface, const DamagedArea* area = nullptr, QPoint origin = {});

  struct Place {
    QTransform transform;  // from the parent's coordinates, or the node's own, to the surface
    QRect clip;
    double opacity = 1;
  };
  void clear(const QColor& color);  // the area
  void paint(const Node& node, const Place& parent);

  // The node with its filters, colours and mask, visible or not, in a rectangle of the space that `transform`
  // leads to. Transparent, premultiplied; empty when there is no memory for it.
  static QImage render(const Node& node, const QTransform& transform, const QRect& rect, bool smooth = true);

  static QStringList blendModes();

  // The same on a page, as shapes and texts, in the painter's coordinates. Only what has a look that needs
  // pixels becomes a picture. Nothing outside `view`, a rectangle of the page, is written.
  static void paintOnPage(QPainter& painter, const Node& node, const QRectF& view);

 private:
  static QImage renderContent(const Node& node, const QTransform& transform, const QRect& rect,
                              bool smooth = true);
  static void paintContentOnPage(QPainter& painter, const Node& node, const QRectF& view);
  static void paintAllOnPage(QPainter& painter, const std::vector<Ref<Node>>& nodes, const QRectF& view);
  void paintContent(const Node& node, const Place& own);
  void paintOwn(const Node& node, const Place& own);
  void paintFlattened(const Node& node, const Place& own);
  void paintWhole(const Node& node, const Place& own);
  void paintDamagedParts(const Node& node, const Place& own);
  static void applyLook(const Node& node, const QTransform& toImage, QImage& image, bool smooth);
  void paintAll(const std::vector<Ref<Node>>& nodes, const Place& parent);
  void paintTurned(const Node& node, const Place& own, const QRectF& clip);
  void paintPicture(const QImage& picture, const QRect& place, const QRect& clip, double opacity);
  template <class Paint>
  void paintParts(const QRect& reach, const QRect& clip, Paint paint);

  QPainter painter_;
  QRect surface_;
  const DamagedArea* area_;
  QPoint origin_;
  QRect limit_;
  bool keepsDrawings_ = area_ != nullptr;  // as pictures; not within one that is kept as a whole
};

}  // namespace sarvik
