#include "canvas/machinery/built_content.h"

#include "canvas/groups/kv_scalable_absolute_layout_panel.h"
#include "dashboard/walks/parent_search.h"

namespace sarvik {

static QString markupBuiltBy(const Object& object) {
  if (const auto* group = dynamic_cast<const KvScalableAbsoluteLayoutPanel*>(&object);
      group && group->symbolMode())
    return group->widgetKvml();
  const auto* repeater = dynamic_cast<const GroupMachinery*>(&object);
  return repeater && repeater->kvItemRenderer().toBoolean() ? repeater->kvItemRenderer().toText() : QString();
}

// Markup that stands inside other markup is shorter. Where that fails time and again, a script is handing
// down altered copies, and each level multiplies them: so this is stopped much sooner than mere depth.
Ref<Object> endlessBuilderAbove(const Node& builder, const QString& markup) {
  constexpr int deepest = 12, mostNotLonger = 3;
  int depth = 0, notLonger = 0;
  return findUpwards(builder.parent(), [&](Object& above) {
    const QString outer = markupBuiltBy(above);
    if (outer.isEmpty()) return false;
    if (outer.size() <= markup.size()) ++notLonger;
    return outer == markup || ++depth == deepest || notLonger > mostNotLonger;
  });
}

}  // namespace sarvik
