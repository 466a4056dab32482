#pragma once

#include "toolkit/component.h"

namespace sarvik {

// The root of everything in the window and the last to hear its events. Its layers, from below: the
// application, pop-ups, tooltips, the cursor.
class Stage : public Component {
  KV_OBJECT(Stage)

 public:
  enum class Layer : uint8_t { Application, PopUps, ToolTips, Cursor };

  Stage();
  static Stage& instance();  // of the window; made at first use

  double frameRate() const { return 60; }
  Component& layer(Layer layer) { return *layers_[size_t(layer)]; }

  // The pointer as it was last heard of.
  QPointF pointer() const { return pointer_; }
  void setPointer(QPointF position) { pointer_ = position; }
  bool isPointerAFinger() const { return isPointerAFinger_; }  // small targets reach farther then
  void setPointerIsAFinger(bool isFinger) { isPointerAFinger_ = isFinger; }

  // The component that hears the keys; none when nobody does.
  Component* focus() const { return focus_; }
  void setFocus(Component* component);
  using Component::setFocus;
  void focusByPointer(Node* pressed);  // the nearest component that takes the keys, else nobody
  bool isFocusedByPointer() const { return focusedByPointer_; }

  // Nodes that listen to "frame" hear it once a frame while they do.
  static void listenToFrames(Node* node);

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  void tellFrame();

  Ref<Component> layers_[4];
  QPointF pointer_;
  WeakRef<Component> focus_;
  bool focusedByPointer_ = false;
  bool isPointerAFinger_ = false;
  std::vector<WeakRef<Node>> frameListeners_;
};

}  // namespace sarvik
