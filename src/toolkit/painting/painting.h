#pragma once

#include <QImage>
#include <QRegion>

#include "toolkit/node.h"
#include "toolkit/painting/damaged_area.h"

namespace sarvik {

// The picture of the stage, kept up to date: only what has changed since the last time is painted again.
// Nodes tell of changes by damage() and damageTree(), which ask for a frame; what is hidden asks for none.
class Painting {
 public:
  static Painting& instance();

  // Brings the surface, which holds the last picture, up to date, and returns what was painted, in the
  // stage's coordinates. `everything`: it has lost that picture. So has one of another size or density.
  QRegion paint(QImage& surface, double devicePixelRatio = 1, bool everything = false);
  double pixelRatio() const { return ratio_; }  // of the last picture

  // Something else stands in for the node: it is not painted, though for itself and all in it it is visible.
  static void setCovered(Node& node, bool covered);

 private:
  friend class Node;
  void tellMasked(const Node& changed);
  void leave(const Node& node);
  void update(const Node& node, const QTransform& parentTransform, const QRect& clip, bool moved);
  void updateOwn(const Node& node, const QTransform& transform, const QRect& clip, bool moved);
  void updateFlattened(const Node& node, const QTransform& transform, const QRect& clip, bool moved,
                       bool drawn);
  void repaint(const QRect& rect);
  static void forgetAreas(const Node& node);
  void updateMasks();
  QRect updateContent(const Node& node, const QTransform& transform, const QRect& clip, bool moved);

  QSize surfaceSize_;
  double ratio_ = 1;
  DamagedArea area_;
  int spread_ = 0;  // how far the filters above the node that is being updated reach
  std::vector<WeakRef<Node>> masked_;
  std::vector<QRect> left_;  // where something stood that has moved or gone since
};

}  // namespace sarvik
