/*
 * Walks the table of registered classes and checks it against what the classes really do: their
 * prefixes, element names, announced members and behaviour when bound to themselves. The loops
 * take in newly registered classes by themselves, and a failure names the class concerned. Two of
 * the tests provoke errors on purpose and therefore empty the error list at their end.
 */
#include "dashboards/dashboard_test.h"
#include "fuzz/classes.h"
#include "kvml/markup/marshalling_metadata_registry.h"

namespace sarvik {
namespace {

// Slips in a registration that neither the compiler nor the registration itself can see.
using ClassTable = DashboardTest;

TEST_F(ClassTable, NamesOnlyNamespacesThatExist) {
  for (const ClassInfo* type : ClassInfo::all())
    for (const Element& element : type->elements())
      EXPECT_NO_THROW(MarshallingMetadataRegistry::instance().getMetadataFromNamespacePrefix(element.prefix))
          << qPrintable(type->shortName() + " names the prefix " + element.prefix);
}

TEST_F(ClassTable, GivesNoElementToTwoClasses) {
  QHash<QString, QString> owners;
  for (const ClassInfo* type : ClassInfo::all())
    for (const Element& element : type->elements()) {
      const QString name = element.prefix + u':' + element.name;
      // The exchange enters this class as the owner and returns the one before. The first class to
      // claim a name gets an empty string back and passes; a second one gets the name of the
      // first, which is reported.
      EXPECT_EQ(std::exchange(owners[name], type->shortName()), QString()) << qPrintable(name);
    }
}

TEST_F(ClassTable, AnnouncesOnlyMembersThatItHas) {
  for (const ClassInfo* type : ClassInfo::all()) {
    const Ref<Object> object = type->create();
    // Some classes yield no object, and a dynamic one is not held to a fixed set of members.
    if (!object || type->isDynamic()) continue;
    object->addEventListener("propertyChange"_n, Listener(nullptr, [type](Event& event) {
                               const auto& change = dynamic_cast<PropertyChangeEvent&>(event);
                               // Events that tell of a change in some other object are passed
                               // over, since the property named there need not be a member of the
                               // target.
                               if (change.source() != change.target()) return;
                               EXPECT_TRUE(change.target()->hasMember(change.property()))
                                   << qPrintable(type->shortName() + u'.' + change.property().text());
                             }));
    for (const Property* property : type->properties()) {
      if (!property->write) continue;
      const ClassInfo* held = ClassInfo::find(property->type());
      // The first two values differ, so that a numeric property changes at least once whatever it
      // held. A property of a registered class also gets a fresh object of that class, others get
      // null.
      std::vector<Value> values{7, 0, held ? held->create() : nullptr};
      values.insert(values.end(), property->choices.begin(), property->choices.end());
      for (const Value& value : values) guard(object, [&] { property->write(*object, value); });
    }
  }
  errors.clear();  // members may refuse these values
}

// Clearing takes back what a binding wrote, but not the copies that a component has handed to its parts.
TEST_F(ClassTable, NoComponentThatIsBoundToItselfOutlivesItsDocument) {
  for (const ClassInfo* type : fuzz::elementsOfKind(Component::staticClass())) {
    const Element& element = type->elements().front();
    QString markup;
    for (const Property* property : type->properties()) {
      const ClassInfo* held = ClassInfo::find(property->type());
      // Keeps the writable properties that could hold the component itself: those of any type, and
      // those whose class is its own or one of its bases.
      if (!property->write || !(property->type() == u"*" || (held && type->isA(*held)))) continue;
      // For the property data of a Canvas this gives a Canvas with the id its_data and
      // data="{its_data}", so each property is tried on a component of its own.
      markup += QString(R"(<%1:%2 id="its_%3" width="160" height="120" %3="{its_%3}"/>)")
                    .arg(element.prefix, QString(element.name).remove(u'!'), property->name.text());
    }
    stage().setMxml(document("<mx:Canvas>" + markup + "</mx:Canvas>"));
    wait(300);
    EXPECT_EQ(stage().renderError(), QString()) << qPrintable(type->shortName());
    EXPECT_EQ(clear(), QStringList());
  }
  errors.clear();  // most members refuse this
}

TEST_F(ClassTable, HoldsTheStandardElements) {
  const NamespaceTable& table = MarshallingMetadataRegistry::instance().getMetadataFromNamespacePrefix("mx");
  const QString elements =
      "Canvas Panel VBox HBox ComboBox Image List Button CheckBox RadioButton ColorPicker TextInput Text "
      "Label DataGrid DataGridColumn VSlider HSlider Slider Spacer Object Array ArrayCollection String "
      "Number Boolean int uint Glow CartesianChart DateTimeAxis LinearAxis AxisRenderer CategoryAxis "
      "LineChart LineSeries ColumnSeries PieSeries AreaChart AreaSeries BarChart BarSeries ColumnSet "
      "BarSet ColumnChart PieChart PlotChart PlotSeries GridLines Legend LegendItem Stroke SolidColor "
      "GradientEntry LinearGradient RadialGradient Rectangle Point TileList";
  // The list is a minimum: further elements in the namespace do no harm, and a missing one is
  // named.
  for (const QString& element : elements.split(u' ')) EXPECT_TRUE(table.find(element)) << qPrintable(element);
}

}  // namespace
}  // namespace sarvik
