/*
 * Holds the window's layers, hands the keyboard focus from one component to the next and passes
 * frames on to the nodes that listen. Focus changes end in setFocus(), which tells the old
 * component before the new one. Frames run as a loop: listenToFrames() requests the first, and
 * tellFrame() requests another for as long as listeners are left.
 */
#include "toolkit/stage.h"

#include "core/class_info.h"
#include "core/hidden_objects.h"
#include "toolkit/container.h"
#include "toolkit/text/text_editor.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// The one member by which a binding gets from a dashboard to whatever else is on the screen.
static Component* focusForDocuments(const Stage& stage) {
  return isHidden(stage.focus()) ? nullptr : stage.focus();
}

KV_REGISTER(Stage, Component, "")
    .abstract()  // there is one
    .property("frameRate", &Stage::frameRate)
    .property("focus", focusForDocuments, static_cast<void (Stage::*)(Component*)>(&Stage::setFocus))
    .event("frame")
    .event("pointerCancel");

namespace {

// One layer of the window: what stands in it has its own place and takes its preferred size.
class StageLayer : public Container {
 public:
  StageLayer() { setClipContent(false); }
};

}  // namespace

Stage& Stage::instance() {
  // Leaked on purpose of lifetime: the stage is never destroyed, so the reference stays valid
  // until the program ends.
  static Stage& stage = *make<Stage>().leak();
  return stage;
}

Stage::Stage() {
  for (Ref<Component>& layer : layers_) {
    layer = make<StageLayer>();
    addChrome(layer);
  }
  Frames::instance().setStep(Frames::Step::Listeners, [this] { tellFrame(); });
  enterStage(this);
}

void Stage::updateDisplay(QSizeF size) {
  for (const Ref<Component>& layer : layers_) layer->setActualSize(size.width(), size.height());
}

void Stage::setFocus(Component* component) {
  // The Ref keeps the old component alive while its focusOut listeners run.
  const Ref<Component> old = focus_.get();
  if (old == component) return;
  focus_ = component;
  if (old) {
    old->drawFocus(false);
    if (TextField* field = old->editedField()) field->editor().setFocus(false);
    auto event = make<Event>("focusOut"_n, true);
    event->setRelatedObject(component);
    old->dispatchEvent(*event);
  }
  // A focusOut listener may have moved the focus elsewhere. That inner call has already told its
  // own component, so this one must not announce a focus it no longer has.
  if (!component || focus_ != component) return;
  component->drawFocus(true);
  if (TextField* field = component->editedField()) field->editor().setFocus(true);
  auto event = make<Event>("focusIn"_n, true);
  event->setRelatedObject(old);
  component->dispatchEvent(*event);
}

void Stage::focusByPointer(Node* pressed) {
  auto takesKeys = [](Node* node) {
    auto* component = dynamic_cast<Component*>(node);
    return component && component->tabEnabled() && component->focusEnabled();
  };
  while (pressed && !takesKeys(pressed)) pressed = pressed->parent();
  // Set just for the length of the call, so code that runs during the focus change can ask whether
  // the pointer caused it.
  focusedByPointer_ = true;
  if (pressed)
    static_cast<Component*>(pressed)->setFocus();
  else
    setFocus(nullptr);
  focusedByPointer_ = false;
}

void Stage::listenToFrames(Node* node) {
  Stage& stage = instance();
  for (const WeakRef<Node>& listener : stage.frameListeners_)
    if (listener == node) return;
  stage.frameListeners_.emplace_back(node);
  Frames::instance().request();
}

void Stage::tellFrame() {
  // Dead nodes and those that stopped listening are dropped here, at the next frame. With nobody
  // left no frame is requested and the loop rests.
  std::erase_if(frameListeners_,
                [](const WeakRef<Node>& node) { return !node || !node->hasEventListener("frame"_n); });
  if (frameListeners_.empty()) return;
  // Goes through a copy, since a listener may call listenToFrames() and make the vector move. A
  // node added meanwhile first hears the next frame.
  for (const WeakRef<Node>& node : std::vector(frameListeners_))
    if (const Ref<Node> listener = node.get()) listener->dispatch("frame"_n);
  Frames::instance().request();
}

}  // namespace sarvik
