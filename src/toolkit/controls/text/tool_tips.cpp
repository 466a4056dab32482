#include "toolkit/controls/text/tool_tips.h"

#include "toolkit/container.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

namespace {

Component* withToolTip(Object* target) {
  for (auto* node = dynamic_cast<Node*>(target); node; node = node->parent())
    if (auto* component = dynamic_cast<Component*>(node); component && !component->toolTip().isEmpty())
      return component;
  return nullptr;
}

}  // namespace

Container& ToolTips::layer() {
  return static_cast<Container&>(Stage::instance().layer(Stage::Layer::ToolTips));
}

ToolTips& ToolTips::instance() {
  static auto& toolTips = *Ref<ToolTips>::adopt(new ToolTips).leak();
  return toolTips;
}

ToolTips::ToolTips() {
  Stage& stage = Stage::instance();
  for (Name event : {"mouseOver"_n, "mouseMove"_n, "mouseDown"_n})
    stage.addEventListener(event, Listener(this, &ToolTips::pointerMoved), true);
  for (Name event : {"mouseUp"_n, "mouseWheel"_n, "keyDown"_n})
    stage.addEventListener(event, Listener(this, &ToolTips::dismiss), true);
  stage.addEventListener("mouseOut"_n,
                         Listener(this,
                                  [this](Event& event) {
                                    if (event.relatedObject())
                                      return;  // to another node, which tells of itself
                                    dismiss();
                                    component_ = nullptr;
                                  }),
                         true);
}

void ToolTips::pointerMoved(Event& event) {
  Component* component = withToolTip(event.target());
  const bool isPress = event.type() == "mouseDown"_n;
  if (component == component_ && !isPress && !pending_.isPending()) return;  // it is shown, or was
  if (component != component_ || isPress) destroy();
  component_ = component;
  pending_.cancel();
  constexpr double rest = 500;
  if (component) pending_ = after(rest, component, [this, component] { showFor(*component); });
}

void ToolTips::dismiss() {
  pending_.cancel();
  destroy();
}

void ToolTips::showFor(Component& component) {
  auto tip = make<ToolTip>();
  tip->setText(component.toolTip());
  auto created = make<ToolTipEvent>("toolTipCreate"_n, tip);
  component.dispatchEvent(*created);
  if (!created->toolTip()) return;
  constexpr double belowPointer = 20;
  put(created->toolTip(), Stage::instance().pointer() + QPointF(0, belowPointer));
  component.dispatchEvent(*make<ToolTipEvent>("toolTipShown"_n, shown_));
}

ToolTip* ToolTips::create(const QString& text, double x, double y) {
  auto tip = make<ToolTip>();
  tip->setText(text);
  put(tip, {x, y});
  return tip;
}

void ToolTips::put(Ref<ToolTip> tip, QPointF place) {
  destroy();
  shown_ = tip;
  PopUps::growWithWindow(*tip);
  layer().addChild(tip);
  PopUps::placeAt(tip, place);
}

void ToolTips::destroy() {
  if (const Ref<ToolTip> tip = std::exchange(shown_, nullptr); tip && tip->parent()) layer().removeChild(tip);
}

}  // namespace sarvik
