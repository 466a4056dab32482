#pragma once

#include "toolkit/controls/containers/canvas.h"

namespace sarvik {

// The scrollable ground on which one dashboard stands. Its live components are the content of one layer; the
// others are for what is drawn under and over them. An editor may put a surface of its own in place of this
// one.
class LayeredSurface : public Canvas {
  KV_OBJECT(LayeredSurface)

 public:
  enum class Layer : uint8_t { Background, Grid, Component, Document, Feedback, Snapping, EditingGroupMask };

  LayeredSurface();

  Container& viewLayer() const { return *viewLayer_; }  // holds the others, named "gridLayer" and so on
  Container& layer(Layer layer) const { return *layers_[size_t(layer)]; }
  Container& overlayLayer() const { return *overlayLayer_; }  // over the view layer, without its scale

  // The world that the dashboard fills, before scaling.
  QSizeF worldSize() const { return worldSize_; }
  void setWorldSize(QSizeF size);
  double scale() const { return scale_; }
  // The middle of what is seen stays there. "displayScaleChange" follows.
  virtual void setScale(double scale);

  // Stands in the component layer, as large as the world.
  Container* rootContainer() const { return rootContainer_; }
  virtual void setRootContainer(Container* container);
  bool editorMode() const { return editorMode_; }  // shows the document and feedback layers
  virtual void setEditorMode(bool enabled);
  void updateLayout();      // makes the view of the document anew; "documentLayoutChange" follows
  virtual void clearAll();  // before the surface is given up

 protected:
  virtual Ref<Node> createDocumentView() { return {}; }  // none without an editor

 private:
  void sizeLayers();

  Ref<Container> viewLayer_;
  Ref<Container> layers_[7];
  Ref<Container> overlayLayer_;
  Ref<Container> rootContainer_;
  QSizeF worldSize_{800, 600};
  double scale_ = 1;
  bool editorMode_ = true;
};

}  // namespace sarvik
