/*
 * Checks how attribute texts from a document become typed properties. A text goes through the
 * shared PxAttributeValueManager to the setter registered for the component's class, and the
 * decoded values end up in a descriptor, which the tests write out as one line. Fonts and pens are
 * decoded directly. The manager and its settings outlive each test.
 */
#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/error.h"
#include "kvml/kvml_events.h"
#include "px/attributes/brush_setters.h"
#include "px/attributes/font_setter.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/labels/px_bound_label.h"
#include "px/panes/px_canvas_pane.h"
#include "px/px_events.h"
#include "px/shapes/px_primitives.h"

namespace sarvik {
namespace {

// Gives "name=value" entries joined by semicolons. A rectangle is written as left, top, right and
// bottom, so that all four edges can be compared.
QString listed(const MemberMap& members) {
  QStringList entries;
  for (const auto& [name, value] : members) {
    QString text = value.toText();
    if (const auto* rect = value.as<Rectangle>())
      text =
          QStringLiteral("%1 %2 %3 %4").arg(rect->x()).arg(rect->y()).arg(rect->right()).arg(rect->bottom());
    entries.append(name.text() + u'=' + text);
  }
  return entries.join(u';');
}

QString recorded(const ClassInfo& type, Name attribute, const QString& text) {
  // The setters are registered once, on the first call. registerSetters is a member, so a
  // component of each class is created just for this.
  [[maybe_unused]] static const bool registered = [] {
    for (const char* name : {"PxWidget", "PxCanvasPane", "PxLabel", "PxBoundLabel", "PxShapeBase", "PxRect"})
      dynamic_cast<IPxComponent&>(*ClassInfo::find(name)->create()).registerSetters();
    return true;
  }();
  // A new descriptor for each call, so the result holds nothing from earlier attributes.
  const auto descriptor = make<KVMLComponentDescriptor>(type);
  PxAttributeValueManager::instance().setPxAttributeValueForDescriptor(*descriptor, attribute, text);
  return listed(descriptor->propertyDescriptors);
}

TEST(PxAttributes, AreDecodedByTheNearestClassThatKnowsThem) {
  const ClassInfo &pane = PxCanvasPane::staticClass(), &label = PxBoundLabel::staticClass(),
                  &rect = PxRect::staticClass();
  // An empty result means that nothing was recorded: a layout of three parts, a viewSize of three,
  // or a padding whose double space makes an empty part. "pref" leaves a size out, and a fifth
  // layout part is ignored. Padding comes as top, right, bottom, left, so "1 2 3 4" is listed as
  // "4 1 2 3". The same "fill" gives a skin on the pane but not on the rectangle, whose own class
  // decodes it.
  const struct {
    const ClassInfo& type;
    const char *attribute, *text, *result;
  } cases[] = {{pane, "layout", "10,20,pref,pref", "x=10;y=20"},
               {pane, "layout", "10%,5,100%,40,9", "percentX=10;y=5;percentWidth=100;height=40"},
               {pane, "layout", " 7 ,a,3,4", "x=7;y=NaN;width=3;height=4"},
               {pane, "layout", "1,2,3", ""},
               {pane, "viewSize", "640,480", "viewSize=0 0 640 480"},
               {pane, "viewSize", "640,480,1", ""},
               {pane, "visible", "TRUE", "visible=false"},
               {pane, "fill", "", ""},
               {pane, "fill", "red", "fill=[object PxBackgroundSkin]"},
               {rect, "fill", "red", "fill=red"},
               {label, "blink", "false", "blink=false"},
               {label, "border", "", "border=[object PxBorderSkin]"},
               {label, "padding", "1 2 3 4", "padding=4 1 2 3"},
               {label, "padding", "1  2 3 4", ""}};
  for (const auto& [type, attribute, text, result] : cases)
    EXPECT_EQ(recorded(type, attribute, text), QString(result)) << attribute << ' ' << text;
}

TEST(PxAttributes, AnUnknownOneIsToldOfOrRefused) {
  QStringList told;
  const auto receiver = make<Record>();
  KvEventDispatcher::instance().addEventListener(
      "unknownPxAttribute"_n, Listener(receiver, [&](Event& event) {
        told += static_cast<UnknownPxAttributeEvent&>(event).pxAttributeName();
      }));
  // The pane knows "layout", but the rectangle does not, so nothing is recorded and the event
  // carries the name.
  EXPECT_EQ(recorded(PxRect::staticClass(), "layout", "1,2,3,4"), "");
  EXPECT_EQ(told, QStringList{"layout"});
  PxAttributeValueManager::instance().ignoreUnknownPxAttributes = false;
  EXPECT_THROW(recorded(PxRect::staticClass(), "layout", "1,2,3,4"), Error);
  // The manager is shared, so the setting is put back for the tests that follow.
  PxAttributeValueManager::instance().ignoreUnknownPxAttributes = true;
}

TEST(PxAttributes, FontsAndPens) {
  // The size needs its number joined to "pt"; a lone "pt" is passed over. In the last text "bold"
  // comes after the size and leaves the weight normal.
  const std::pair<const char*, const char*> fonts[] = {
      {"", "normal;fontStyle=normal;textDecoration=none"},
      {"italic  bold pt 7.5pt Arial",
       "bold;fontStyle=italic;textDecoration=none;fontSize=7.5;fontFamily=Arial"},
      {"underline 12pt bold Arial",
       "normal;fontStyle=normal;textDecoration=underline;fontSize=12;fontFamily=ArialEmbedded"}};
  for (const auto& [text, styles] : fonts)
    EXPECT_EQ(listed(FontSetter::decodeFromString(text)->members()),
              QString("leading=0;fontWeight=") + styles);

  const Ref<PxPen> pen = PenSetter::decodeFromString("1.5 capRound  joinBevel dash(8,2) dash(3,3)");
  EXPECT_EQ(std::tuple(pen->weight(), pen->caps(), pen->joints(), pen->type()),
            std::tuple(1.5, "round", "bevel", 1));
  // With no weight in front, the cap setting has no effect.
  EXPECT_EQ(PenSetter::decodeFromString("capRound")->caps(), "none");
}

}  // namespace
}  // namespace sarvik
