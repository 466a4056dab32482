#pragma once

#include "toolkit/node.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

// The rarer parts of a node's look. With any but a projection the node and everything below is drawn as one
// picture, which is kept until something in it changes.
struct Node::Look {
  QString blendMode = QStringLiteral("normal");
  std::vector<Ref<Filter>> filters;
  WeakRef<Node> mask;
  WeakRef<Node> masked;  // whom this node masks; it is not painted itself then
  QTransform maskPlace;  // from the mask's coordinates, as last painted
  ColorTransform colorTransform;
  QTransform projection;
  int paintedReach = 0;
  bool isAtWork = false;  // as a mask, which may hold something that is masked by whom it masks
  bool cacheAsBitmap = false;
  bool isCovered = false;  // see Painting::setCovered()

  bool flattens() const {
    return cacheAsBitmap || mask || !filters.empty() || !colorTransform.isIdentity() ||
           blendMode != QLatin1String("normal");
  }
  // The filters grow with the picture, as far as that can be afforded.
  double filterScale(const QTransform& transform) const;
  int reach(const QTransform& transform) const;  // of their results beyond the picture, in its pixels
};

}  // namespace sarvik
