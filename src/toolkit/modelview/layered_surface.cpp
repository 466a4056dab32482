/*
 * Stacks seven layers in a view layer that carries the scale, and puts an overlay layer beside it
 * that does not. World size, scale and root container all come together in sizeLayers(), which
 * therefore runs after each of them changes. Scaling also moves the scroll position, and the root
 * container lives in the component layer.
 */
#include "toolkit/modelview/layered_surface.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(LayeredSurface, Canvas, "")
    .property("rootContainer", &LayeredSurface::rootContainer, &LayeredSurface::setRootContainer)
    .property("editorMode", &LayeredSurface::editorMode, &LayeredSurface::setEditorMode)
    .event("displayScaleChange")
    .event("documentLayoutChange");

namespace {

// Only the surface itself cuts and scrolls.
template <class T>
Ref<Container> addLayer(Container& parent, const char* name) {
  auto layer = make<T>();
  layer->setName(QString::fromLatin1(name));
  layer->setClipContent(false);
  layer->setHorizontalScrollPolicy(QStringLiteral("off"));
  layer->setVerticalScrollPolicy(QStringLiteral("off"));
  parent.add(layer);
  return layer;
}

}  // namespace

// The order matters twice: viewLayer_ must exist before the layers that go into it, and the seven
// names must follow the Layer enum, because layer() uses its value as the index.
LayeredSurface::LayeredSurface()
    : viewLayer_(addLayer<Canvas>(*this, "viewLayer")),
      layers_{addLayer<Canvas>(*viewLayer_, "backgroundLayer"),
              addLayer<Canvas>(*viewLayer_, "gridLayer"),
              addLayer<Canvas>(*viewLayer_, "componentLayer"),
              addLayer<Container>(*viewLayer_, "documentLayer"),
              addLayer<Container>(*viewLayer_, "feedbackLayer"),
              addLayer<Canvas>(*viewLayer_, "snappingLayer"),
              addLayer<Canvas>(*viewLayer_, "editingGroupMaskLayer")},
      overlayLayer_(addLayer<Container>(*this, "overlayLayer")) {
  sizeLayers();
}

// --- size and scale ---

void LayeredSurface::setWorldSize(QSizeF size) {
  if (std::exchange(worldSize_, size) != size) sizeLayers();
}

void LayeredSurface::sizeLayers() {
  auto size = [](Component& component, QSizeF size) {
    component.setWidth(size.width());
    component.setHeight(size.height());
  };
  // The width of a scaled node counts in its parent's pixels, so the view layer takes the scaled
  // size and its layers the plain one: at scale 2, a world of 800 by 600 gives 1600 by 1200
  // outside and 800 by 600 inside.
  size(*viewLayer_, worldSize_ * scale_);
  size(layer(Layer::Component), worldSize_);
  size(layer(Layer::Document), worldSize_);
  if (rootContainer_ && rootContainer_->parent() == &layer(Layer::Component))
    size(*rootContainer_, worldSize_);
}

void LayeredSurface::setScale(double scale) {
  // Written as a negation so that NaN is refused along with zero and negative scales.
  if (scale == scale_ || !(scale > 0)) return;
  const QSizeF seen = contentClip().size();
  const QPointF half(seen.width() / 2, seen.height() / 2);
  // With 400 pixels seen, scrolled to 100 at scale 1, the middle is 300 in the world; at scale 2
  // the new position is 300 * 2 - 200 = 400.
  const QPointF middle = (QPointF(horizontalScrollPosition(), verticalScrollPosition()) + half) / scale_;
  scale_ = scale;
  viewLayer_->setScaleX(scale);
  viewLayer_->setScaleY(scale);
  sizeLayers();
  validateNow();  // the scroll range follows from the new size
  const QPointF position = middle * scale - half;
  setHorizontalScrollPosition(position.x());
  setVerticalScrollPosition(position.y());
  dispatch("displayScaleChange"_n);
}

// --- content ---

void LayeredSurface::setRootContainer(Container* container) {
  if (container == rootContainer_) return;
  // The reference keeps the old container alive until the change has been announced.
  const Ref<Container> old = std::exchange(rootContainer_, container);
  Container& components = layer(Layer::Component);
  if (old && old->parent() == &components) components.removeChild(old);
  if (container) {
    components.addChild(container);
    container->setVisible(true);
    container->move(0, 0);
    sizeLayers();
  }
  announce("rootContainer"_n, old, rootContainer_);
}

void LayeredSurface::setEditorMode(bool enabled) {
  assign(editorMode_, enabled, "editorMode"_n, [this] {
    layer(Layer::Document).setVisible(editorMode_);
    layer(Layer::Feedback).setVisible(editorMode_);
  });
}

void LayeredSurface::updateLayout() {
  Container& documents = layer(Layer::Document);
  documents.removeAllChildren();
  if (const Ref<Node> view = createDocumentView()) documents.addChild(view);
  dispatch("documentLayoutChange"_n);
}

void LayeredSurface::clearAll() {
  setRootContainer(nullptr);
}

}  // namespace sarvik
