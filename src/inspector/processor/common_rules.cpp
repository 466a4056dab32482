// The rules about what every dashboard has: sizes, the stacking order and the addresses of live values.

#include "core/numbers.h"
#include "dashboard/contracts/ikv_absolute_layout_container.h"
#include "dashboard/walks/parent_search.h"
#include "inspector/processor/property_rules.h"
#include "live/values/value.h"
#include "runtime/texts/station_escape.h"
#include "toolkit/container.h"

namespace sarvik {

namespace {

// --- sizes: "50%" ---

Then commitPercentSize(Component& component, const Edit& edit) {
  // Numbers and other values are left to the later rules.
  if (!edit.value.isText()) return Then::GoOn;
  const QString size = edit.value.toText();
  const double percent = parseFloat(size);
  // The first percent sign must be the last character: "50%" gives 2 on both sides, while "50"
  // gives -1 against 1 and goes on as a plain size. For an empty text both sides are -1, which
  // leaves it to the NaN test.
  if (size.indexOf(u'%') != size.size() - 1 || std::isnan(percent)) return Then::GoOn;
  if (edit.property == "width"_n)
    component.setPercentWidth(percent);
  else
    component.setPercentHeight(percent);
  // Ends the commit here, so that no later rule takes the text for a plain size.
  return Then::End;
}

std::optional<Value> readPercentSize(const Component& component, const Edit& edit) {
  const double percent = edit.property == "width"_n ? component.percentWidth() : component.percentHeight();
  // NaN means that no percentage is set; the empty result leaves the read to other rules.
  if (std::isnan(percent)) return {};
  // 50 is shown as "50%", a text that commitPercentSize() accepts again.
  return Value(Value(percent).toText() + u'%');
}

// Only these two names reach the functions above, which is why they may take whatever is not
// "width" for the height.
const auto percentSizes =
    commitRule<Component>(CommitStep::PercentSize, {"width", "height"}, commitPercentSize);
const auto shownSizes = readRule<Component>(ReadStep::PercentSize, {"width", "height"}, readPercentSize);

// --- the stacking order ---

const PropertyMatch stackingCommands = {"bringForwardTrigger", "bringToFrontTrigger", "sendBackwardTrigger",
                                        "sendToBackTrigger"};

// The last call serves "sendToBackTrigger", the one command left. A command added to
// `stackingCommands` needs a branch here and in indexAfter(), or it would send to the back.
void restackModel(IKvAbsoluteLayoutContainer& canvas, IQuilletModel* model, Name command) {
  if (command == "bringForwardTrigger"_n) return canvas.bringForward(model);
  if (command == "bringToFrontTrigger"_n) return canvas.bringToFront(model);
  if (command == "sendBackwardTrigger"_n) return canvas.sendBackward(model);
  canvas.sendToBack(model);
}

// With index 2 and last 4, forward gives 3, to front 4, backward 1 and to back 0. The limits keep
// the last child at `last` and the first at 0.
int indexAfter(Name command, int index, int last) {
  if (command == "bringForwardTrigger"_n) return std::min(index + 1, last);
  if (command == "bringToFrontTrigger"_n) return last;
  return command == "sendBackwardTrigger"_n ? std::max(index - 1, 0) : 0;
}

// The commit itself is the command: its value is not looked at. A target that the canvas has a
// model for is moved by the canvas; for others, such as parts inside a widget, only the order
// among the children of the parent changes. Outside such a canvas nothing happens.
void restack(Object& target, const Edit& edit) {
  auto* canvas = findParentOfType<IKvAbsoluteLayoutContainer>(&target);
  if (!canvas) return;
  if (IQuilletModel* model = canvas->getModel(&target)) return restackModel(*canvas, model, edit.property);
  auto* node = dynamic_cast<Node*>(&target);
  auto* parent = node ? dynamic_cast<Container*>(node->parent()) : nullptr;
  const int index = parent ? parent->getChildIndex(node) : -1;
  // Covers a target that is no Node, one whose parent is no Container, and one that the parent
  // does not list.
  if (index < 0) return;
  // A child that is already in place is not set again, for example the topmost one when it is
  // brought forward.
  if (const int place = indexAfter(edit.property, index, parent->numChildren() - 1); place != index)
    parent->setChildIndex(node, place);
}

const auto stacking = commitRule<Object>(CommitStep::StackingOrder, stackingCommands, restack);
// A command has no state to show, so it reads as false unless the target has a member of that
// name.
const auto shownStacking =
    readRule<Object>(ReadStep::StackingOrder, stackingCommands, [](Object& target, const Edit& edit) {
      return target.hasMember(edit.property) ? target.get(edit.property) : Value(false);
    });

// --- the node of a live value: people read and write it unescaped ---

const auto nodeOrds =
    commitRule<SarvikValue>(CommitStep::ValueNodeOrd, {"nodeOrd"}, [](SarvikValue& value, const Edit& edit) {
      // The value takes the escaped form, so text that is already escaped must not be passed in,
      // or it would be escaped twice.
      value.setNodeOrd(sarvikEscape(fromValue<QString>(edit.value)));
    });
// Shows the absolute ord, which need not be the text that was last committed.
const auto shownNodeOrds = readRule<SarvikValue>(
    ReadStep::ValueNodeOrd, {"nodeOrd"},
    [](const SarvikValue& value, const Edit&) { return Value(sarvikUnescape(value.absoluteNodeOrd())); });

}  // namespace

}  // namespace sarvik
