/*
 * Walks an object graph depth first with a stack of its own instead of recursion. Visiting an
 * object collects its links in found_, openFound() puts them on top of open_, and run() takes the
 * next step from there. met_ stops cycles and repeats, while kept_ holds what was visited until
 * the walk ends. An object's leave step waits beneath everything found behind it.
 */
#include "dashboard/walks/object_walk.h"

#include <QDebug>
#include <QSet>

#include "core/function.h"
#include "dashboard/contracts/idock_parts.h"
#include "dashboard/contracts/irenderer_container.h"
#include "dashboard/walks/followed_members.h"
#include "kvml/bindings/binding_registry.h"
#include "kvml/ikvml_runtime.h"
#include "kvml/internal_document.h"
#include "runtime/objects/list_items.h"
#include "toolkit/container.h"

namespace sarvik {

namespace {

class Walk {
 public:
  Walk(Object* first, const ObjectWalk& rules)
      : rules_(rules), root_(rules.insideOnly ? dynamic_cast<Component*>(first) : nullptr) {
    found_.push_back({first});
  }

  void run() {
    for (openFound(); !open_.empty(); openFound()) {
      // The step is moved out before the pop because visit() pushes onto open_, which would
      // invalidate a reference into it.
      const Step step = std::move(open_.back());
      open_.pop_back();
      if (step.isLeft)
        rules_.leave(*step.object);
      else if (!met_.contains(step.object) && (!step.staysInside || isInside(*step.object)))
        visit(step);
    }
  }

 private:
  struct Step {
    Ref<Object> object;
    ObjectWalk::Way way = {};
    bool staysInside = false;
    bool isLeft = false;
  };

  void visit(const Step& step) {
    met_.insert(step.object);
    kept_.push_back(step.object);  // a getter's own object must not give its address to the next one
    const bool enters = !rules_.enter || rules_.enter(*step.object, step.way);
    // Pushed before the next openFound(), so it lies below the links of this object. For A with
    // children B and C the stack is leave A, C, B, which gives enter A, enter B, leave B, enter C,
    // leave C, leave A. It is also called when enter refused to go on.
    if (rules_.leave) open_.push_back({step.object, {}, false, true});
    if (enters) expand(*step.object);
  }

  // What was found first is visited first, with all that lies behind it.
  void openFound() {
    // Reversed because steps are taken from the end: B, C is appended as C, B, and B is popped
    // next.
    open_.insert(open_.end(), std::make_move_iterator(found_.rbegin()),
                 std::make_move_iterator(found_.rend()));
    found_.clear();
  }

  void meet(const Value& value, const ObjectWalk::Way& way, bool staysInside) {
    Object* object = value.object();
    if (object && !met_.contains(object) && !dynamic_cast<Function*>(object))
      found_.push_back({object, way, staysInside});
  }

  void expand(Object& object) {
    // A placeholder leads to its `orign` alone; its children and members are not looked at.
    if (const auto* placeholder = dynamic_cast<IDockPlaceholder*>(&object))
      return meet(placeholder->orign(), {&object, "orign"_n}, false);
    if (const auto* node = dynamic_cast<Node*>(&object)) {
      int index = 0;
      for (const auto& child : node->children().content) meet(child, {&object, {}, index++}, false);
      followMembers(object);
      return;
    }
    followMembers(object);
    for (int i = 0; i < itemCount(&object); ++i) meet(itemAt(&object, i), {&object, {}, i}, false);
  }

  void followMembers(Object& object) {
    // Copies: what is read may bind something.
    const BindingRegistry::Handles declared = BindingRegistry::declared().getBindingsForTarget(&object);
    const BindingRegistry::Handles codeMade = BindingRegistry::codeMade().getBindingsForTarget(&object);
    for (const auto& [name, property, holdsObjects] : followedMembers(object)) {
      const ObjectWalk::Way way{&object, name};
      for (const auto* bindings : {&declared, &codeMade})
        for (const auto& binding : *bindings)
          if (binding->targetProperty() == name) meet(binding->source(), way, root_);
      // root_ serves as a flag here: when it is null, members may lead anywhere.
      if (holdsObjects) meet(read(object, *property), way, root_);
    }
    // Ids are made anew for each copy, and a name is never forgotten: the walk makes no name of them.
    if (const auto* stage = dynamic_cast<IKVMLStageContainer*>(&object))
      for (const auto& [id, value] : stage->runtime()->internalDocument().entries())
        meet(value, {&object, Name::known(id)}, root_);
    if (const auto* container = rules_.renderers ? dynamic_cast<IRendererContainer*>(&object) : nullptr)
      meet(container->childRenderers(), {&object, "childRenderers"_n}, root_);
  }

  static Value read(const Object& object, const Property& property) {
    try {
      return property.read(object);
    } catch (const std::exception& error) {  // a member that cannot be read now leads nowhere
      qDebug().noquote() << object.describe() << property.name.text() << error.what();
      return {};
    }
  }

  // Objects that are not nodes and nodes without a parent count as inside; other nodes must lie
  // below root_. root_ is not null here, since staysInside is set from it.
  bool isInside(const Object& object) const {
    const auto* node = dynamic_cast<const Node*>(&object);
    return !node || !node->parent() || (node != root_ && root_->contains(node));
  }

  const ObjectWalk& rules_;
  const Component* root_;
  std::vector<Step> open_;   // what comes next is at the end
  std::vector<Step> found_;  // behind the object just visited
  QSet<const Object*> met_;
  std::vector<Ref<Object>> kept_;
};

}  // namespace

void walkObjects(Object* first, const ObjectWalk& walk) {
  if (first) Walk(first, walk).run();
}

}  // namespace sarvik
