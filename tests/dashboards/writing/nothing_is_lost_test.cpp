// Users save over the only copy of a dashboard. Every class that has an element passes through here, without
// a line of its own.

#include <QScopedValueRollback>

#include "core/factory.h"
#include "core/xml_walk.h"
#include "dashboard/documents/document_password.h"
#include "dashboards/dashboard_test.h"
#include "docking/states/docked_state.h"
#include "kvml/markup/simple_classes.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/stored_members.h"
#include "runtime/settings/settings.h"
#include "stage/writing/serializer.h"
#include "toolkit/controls/spacer.h"

namespace sarvik {
namespace {

// A class that the registry lists more than once is taken once, in its first place. Abstract ones
// are left out because the callers create an instance of each.
std::vector<const ClassInfo*> elementClasses() {
  std::vector<const ClassInfo*> classes;
  for (const ClassInfo* type : MarshallingMetadataRegistry::instance().enumClasses())
    if (isDescribed(*type) && !type->isAbstract() && std::ranges::find(classes, type) == classes.end())
      classes.push_back(type);
  return classes;
}

// All that documents are to keep of a value, a line a member.
void spellOut(const Value& value, const QString& path, QStringList& lines, int depth = 0) {
  const Object* object = value.object();
  // An object more than five levels down ends the descent, and as its text stays empty it gives no
  // line. This also stops objects that hold each other from recursing without end.
  if (!object || depth > 5) {
    // Documents cannot tell these apart from a member that was never set.
    const QString text = value.isNone() || object ? QString() : value.toText();
    const bool isProtected = text.startsWith(u"protected:");  // differs each time
    // Protected text is compared by what it protects, since the stored form of the same password
    // is not the same twice.
    if (!text.isEmpty()) lines << path + " = " + (isProtected ? DocumentPassword(text).plain() : text);
    return;
  }
  // An empty list gives no line and so equals a member that is not set. Any other object gives one
  // even if all its members are empty, so that losing it, or getting one of another class back,
  // shows.
  if (!isList(object) || itemCount(object) > 0) lines << path + " is a " + object->classInfo().shortName();
  if (const auto* members = serializableMembers(*object))
    for (const StoredMember& member : *members) {
      // changeEverything() passes over these as well, so what is set and what is compared agree.
      if (member.bindingOnly) continue;
      const Value held =
          member.style ? value.as<IStyleClient>()->getStyle(member.name) : object->get(member.name);
      spellOut(held, path + '.' + member.name.text(), lines, depth + 1);
    }
  if (value.as<Record>())
    for (Name key : object->keys()) spellOut(object->get(key), path + '.' + key.text(), lines, depth + 1);
  // The index is part of the path, as in ".columns.0 is a ...", so items that change places show
  // up as well as items that are lost.
  for (int i = 0; i < itemCount(object); ++i)
    spellOut(itemAt(object, i), path + '.' + QString::number(i), lines, depth + 1);
}

QStringList spelledOut(const Value& value) {
  QStringList lines;
  spellOut(value, {}, lines);
  return lines;
}

// Takes away one match for each line in `others`, so repeated lines count: a, a without a leaves
// one a.
QStringList without(QStringList lines, const QStringList& others) {
  for (const QString& other : others) lines.removeOne(other);
  return lines;
}

// Spaces at both ends, markup characters, quotes, a line break and a character beyond ASCII are
// what text loses most easily on its way through XML.
const QString awkwardText = QStringLiteral(" <a> & \"b\"\n\u00b0C ");

// The first of them that the setter takes will do. Empty: no document can hold a value of that type.
std::vector<Value> samplesFor(const Property& property) {
  const QString type = property.type();
  if (!property.choices.isEmpty()) return {property.choices.last(), property.choices.first()};
  // Two different samples make sure that one differs from the default. If the default is true,
  // change() writes true, sees no difference and goes on to false.
  if (type == u"Boolean") return {true, false};
  if (type == u"Number") return {7.25, 0.25};
  if (type == u"int" || type == u"uint") return {7, 1};
  // A setter that refuses the text gets a numeral next, and then the number itself.
  if (type == u"String" || type == u"*") return {awkwardText, "7", 7};
  if (type == u"Class") return {Spacer::staticClass()};
  if (type == u"IFactory") return {make<ClassFactory>(Spacer::staticClass())};
  if (type == u"Object" || type == Record::staticClass().qualifiedName()) return {Record::of({{"a", "7"}})};
  if (type == List::staticClass().qualifiedName()) return {make<List>(std::vector<Value>{7, "7"})};
  const ClassInfo* declared = ClassInfo::find(type);
  // Members that hold objects get a new instance of their declared type, provided that it has an
  // element and can be created.
  if (declared && !declared->elements().empty() && !declared->isAbstract()) return {declared->create()};
  // Otherwise the first element class derived from the declared type stands in for it. An abstract
  // type is covered this way if at least one element class implements it.
  for (const ClassInfo* candidate : elementClasses())
    if (declared && candidate->isA(*declared)) return {candidate->create()};
  return {};
}

// A style gets just this one value, with no second try as in change(). A Boolean style is
// therefore turned to the opposite of its initial value, the one other value there is.
Value sampleFor(const StyleInfo& style) {
  switch (style.type) {
    case StyleType::Number:
      return 7.25;
    case StyleType::Color:
      return 0x123456u;
    case StyleType::Boolean:
      return !style.initial.toBoolean();
    case StyleType::Text:
      return awkwardText;
    case StyleType::Class:
      return Spacer::staticClass();
    case StyleType::List:
      return make<List>(std::vector<Value>{0x123456u, 0.5});
    default:
      return make<SolidColor>(0x123456u);
  }
}

// Declared ahead because change() and this function call each other.
void changeEverything(Object& object, int depth);

void change(Object& object, const Property& property, int depth) {
  const std::vector<Value> samples = samplesFor(property);
  const ClassInfo* declared = ClassInfo::find(property.type());
  // Without samples nothing can be written to the member. That is accepted for an abstract type
  // that no element class implements, and the loop below then has nothing to do. For any other
  // type the class is reported, since it claims to store what no document can hold.
  if (samples.empty() && !(declared && declared->isAbstract()))
    throw Error(QStringLiteral("'%1' is stored, but no element gives a %2: is it transient?")
                    .arg(property.name.text(), property.type()));
  // The default instance is the measure, because a member that reads like the default could be
  // lost without anyone noticing.
  const Value usual = property.read(*object.classInfo().defaultInstance());
  for (const Value& sample : samples) {
    // A sample object is filled before it is handed over, so the setter meets it in its changed
    // state. The test starts with depth 1: the objects that a member holds are changed at depth 0,
    // and what those hold in turn stays as created.
    if (depth > 0 && sample.isObject() && isDescribed(sample.object()->classInfo()))
      changeEverything(*sample.object(), depth - 1);
    try {
      property.write(object, sample);
    } catch (const Error&) {
      // The setter refused this sample with an error, which is no failure here; the next one gets
      // its turn.
      continue;
    }
    // A setter may also take a sample and still keep its usual value, so what counts is the value
    // read back. The first sample that makes a difference stays in place.
    if (!same(property.read(object), usual)) return;
  }
}

// With the objects that it holds, that far down.
void changeEverything(Object& object, int depth) {
  // Styles go through setStyle() and other members through their property, the same two ways by
  // which spellOut() reads them back.
  for (const StoredMember& member : *serializableMembers(object.classInfo()))
    if (member.style)
      dynamic_cast<IStyleClient&>(object).setStyle(member.name, sampleFor(*member.style));
    else if (!member.bindingOnly)
      change(object, *member.property, depth);
}

// A document off the display whose root holds one object.
class Holding {
 public:
  explicit Holding(const QString& markup = document("<mx:Canvas/>")) {
    // With async off, the render error and the root can be read straight after setMxml().
    stage_->setAsync(false);
    stage_->setMxml(markup);
    if (!stage_->renderError().isNull()) throw Error(stage_->renderError());
  }
  ~Holding() { stage_->clearStage(); }

  // The object travels as the `data` of the root, which is how it gets into the markup and how a
  // second stage finds it again.
  Value held() const { return root().data(); }
  void hold(const Value& object) { root().setData(object); }
  QString write() const {
    const QString markup = SarvikSerializer().serialize(*stage_->runtime());
    // A null string is the sign of a failed write, and the runtime then has the reason.
    if (markup.isNull()) throw Error(stage_->runtime()->lastSerialiserError());
    return markup;
  }

 private:
  // Relies on a first child that is a container, which holds for the canvas that is the root of
  // the documents used here.
  Container& root() const { return static_cast<Container&>(*stage_->getChildAt(0)); }

  Ref<StageContainer> stage_ = make<StageContainer>();
};

void checkSameText(const QString& first, const QString& second) {
  if (first == second) return;
  // Both excerpts start 30 characters before the first difference, so that its surroundings can be
  // read. Texts that part at character 100 are shown from 70 on, for up to 120 characters; texts
  // that part at 10 are shown from the start, as the result must not go below 0.
  const qsizetype from =
      std::max<qsizetype>(std::ranges::mismatch(first, second).in1 - first.begin() - 30, 0);
  throw Error(
      QStringLiteral("written as '%1', then as '%2'").arg(first.mid(from, 120), second.mid(from, 120)));
}

// How often each element stands in a document. Lists may come back as lists of the other kind.
std::map<QString, int> elementsOf(const Xml& root) {
  std::map<QString, int> counts;
  walk(root, [&](const Xml& node) {
    // A name in lower case, like `columns2`, stands for a member and not for an object, and the
    // Array kinds merely wrap items. Neither is counted.
    if (node.isElement() && node.name().front().isUpper() && !node.name().startsWith(u"Array"))
      ++counts[node.name()];
  });
  return counts;
}

class NothingIsLost : public DashboardTest {
 protected:
  // Errors are caught class by class, so one failing class is reported by name and the others
  // still get their turn. A `return` in a check therefore skips just the class at hand.
  template <class Check>
  void forEveryElement(Check check) {
    const std::vector<const ClassInfo*> classes = elementClasses();
    ASSERT_FALSE(classes.empty());
    for (const ClassInfo* type : classes) {
      try {
        check(*type);
      } catch (const Error& error) {
        ADD_FAILURE() << "\nClass " << qPrintable(type->shortName()) << ": "
                      << qPrintable(error.text().simplified());
      }
    }
  }
};

TEST_F(NothingIsLost, OfAnyStoredMemberOfAnyElement) {
  // The key is shared by the whole program, so it is put back when the test ends.
  const QScopedValueRollback key(SarvikSettings::documentKey, QStringLiteral("a long random text"));
  forEveryElement([](const ClassInfo& type) {
    const Ref<Object> object = type.create();
    if (const auto* node = dynamic_cast<const Node*>(object.get()); node && isPassingPanel(*node))
      return;  // it only shows another panel for a while, and is never saved
    // One round trip: the changed object is written by the first stage and read by the second.
    // Comparing the spelled-out members tells which ones were lost or gained. Comparing the two
    // texts then finds what a second writing would alter, even where the members agree.
    Holding first;
    first.hold(object);
    changeEverything(*object, 1);
    const QString markup = first.write();
    const Holding second(markup);

    const QStringList before = spelledOut(object), after = spelledOut(second.held());
    if (before != after)
      throw Error("lost {" + without(before, after).join(", ") + "}, gained {" +
                  without(after, before).join(", ") + '}');
    checkSameText(markup, second.write());
  });
  errors.clear();  // the samples are no scripts, ords or names of things
}

// Running state that leaks into the text shows here.
TEST_F(NothingIsLost, OrGainedByShowingAComponent) {
  forEveryElement([this](const ClassInfo& type) {
    if (!type.isA(Component::staticClass())) return;
    const NodeMetadata& node = MarshallingMetadataRegistry::instance().getNodeMetadata(type);
    show(document(QStringLiteral(R"(<mx:Canvas><%1:%2 width="300" height="200"/></mx:Canvas>)")
                      .arg(node.namespacePrefix, node.nodeName)));
    // The first save is the measure, not the markup above, so what saving adds to a bare element
    // does not count. Showing that text and saving it again must change nothing.
    const QString markup = save();
    show(markup);
    checkSameText(markup, save());
  });
}

// What a binding or a script styles later looks as if the document had said so from the start.
TEST_F(NothingIsLost, OfTheStylesThatAShownComponentIsGiven) {
  show(document(R"(<mx:Canvas id="root"/>)"));
  forEveryElement([this](const ClassInfo& type) {
    const Ref<Object> made = type.create();
    const Ref<Component> component = dynamic_cast<Component*>(made.get());
    if (!component) return;
    component->setWidth(300);
    component->setHeight(200);
    find<Container>("root").addChild(component);
    // The component is shown once before it gets its styles, so they have to reach something that
    // already stands on the display.
    frame();
    for (const StoredMember& member : *serializableMembers(*component))
      if (member.style && !member.style->inherits)  // those are told to all that it holds
        component->setStyle(member.name, sampleFor(*member.style));
    // A deep copy, which stays as it is when the display is painted again.
    const QImage styled = picture().copy();
    component->setStyleName("none");  // all is styled again
    // If styling everything anew changes the picture, some part had not followed the styles as
    // they were set one by one.
    if (picture() != styled) throw Error("a part of it looks as before");
    find<Container>("root").removeChild(component);
  });
}

// Here the lists have items: series, columns, conditions, actions, rows.
TEST_F(NothingIsLost, OfTheSampleDashboards) {
  const Ref<Xml> navigation = Xml::parse(host.file("kvml/demo.nav"));
  int compared = 0;
  for (const Xml* node : navigation->descendants("node")) {
    const QString ord = node->attribute("ord");
    // Navigation entries that lead to anything but a dashboard are passed over.
    if (!ord.endsWith(u".kvml")) continue;
    SCOPED_TRACE(qPrintable(ord));
    open(ord);
    const std::map<QString, int> read = elementsOf(*Xml::parse(stage().mxml().toUtf8()));
    std::map<QString, int> written = elementsOf(*Xml::parse(save().toUtf8()));
    // Saving may add elements but not drop any. A name that is missing from the saved text counts
    // as 0 and so fails too.
    for (const auto& [name, count] : read) EXPECT_GE(written[name], count) << qPrintable(name);
    ++compared;
  }
  // Without this the test would pass if the navigation listed no dashboard at all.
  EXPECT_GT(compared, 0);
}

TEST_F(NothingIsLost, OfAChildWhoseIdIsAlsoAMemberOfItsParent) {
  const std::pair<const char*, const char*> cases[] = {
      {"components:SarvikComponentContainer", "chart"},
      {"components:SarvikComponentContainer", "dynamicProperties"},
      {"absoluteLayout:KvAbsoluteLayoutPanel", "chart"},
      {"absoluteLayout:KvAbsoluteLayoutPanel", "background"}};
  for (const auto& [parent, id] : cases) {
    SCOPED_TRACE(id);
    show(document(QString(R"(<mx:Canvas><%1 id="holder"><mx:Label id="%2" text="kept"/></%1></mx:Canvas>)")
                      .arg(parent, id)));
    // The id must not turn the label into the value of the member of that name: it has to remain a
    // child, and its text has to be saved.
    EXPECT_EQ(find<Container>("holder").numChildren(), 1);
    EXPECT_TRUE(save().contains("kept"));
  }
}

TEST_F(NothingIsLost, OfTheRenderersThatADocumentGivesToLists) {
  show(document(R"(<mx:Canvas><mx:List itemRenderer="Label"/><mx:ComboBox itemRenderer="Label"/>
      <mx:DataGrid><mx:columns><mx:Array><mx:DataGridColumn itemRenderer="Label" headerRenderer="Label"/></mx:Array></mx:columns>
      </mx:DataGrid></mx:Canvas>)"));
  // One each for the list and the combo box and two for the column. The pattern leaves out the
  // start of the name so that it matches itemRenderer and headerRenderer alike.
  EXPECT_EQ(save().count(R"(Renderer="Label")"), 4);
}

}  // namespace
}  // namespace sarvik
