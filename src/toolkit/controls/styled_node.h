#pragma once

#include "toolkit/component.h"

namespace sarvik {

// A node on a host's decoration that shows what a style or member of the host names: a class, a factory, a
// picture or its address, or the node itself. It takes over the host's styles.
class StyledNode {
 public:
  explicit StyledNode(Component::Layer layer) : layer_(layer) {}

  // In place of the one before. The same source again keeps the node and only renames it.
  void show(Component& host, const Value& source, const QString& name);
  // A style of the host is another one. The node draws itself anew; when the style names skins or icons, it
  // is made anew at the next show().
  void hostStyleChanged(Component& host, Name style);

  Node* node() const { return node_; }  // none when the source names nothing
  QSizeF preferredSize() const;
  void place(const QRectF& rect) const;

 private:
  Component::Layer layer_;
  Value source_;
  Ref<Node> node_;
};

}  // namespace sarvik
