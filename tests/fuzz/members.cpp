/*
 * Makes objects of arbitrary classes and lets the input set their properties and styles, call
 * their methods and pass them to one another. Objects are kept in a list that only grows, from
 * which targets and values are drawn, so later steps meet the state left by earlier ones. Painting
 * in between lets layout and drawing meet that state as well. Steps are traced before they are
 * carried out, so the last trace tells which one was running.
 */
#include "core/observable_list.h"
#include "fuzz/classes.h"
#include "fuzz/closed_rig.h"
#include "fuzz/odd_values.h"
#include "fuzz/targets.h"

namespace sarvik::fuzz {

namespace {

// A few objects that are given to each other, as a script could do it.
class MemberRun {
 public:
  explicit MemberRun(const QByteArray& input) : choices_(input) {}

  void run() {
    // The loop draws from objects_, which therefore must not be empty.
    addObject(Object::staticClass());
    while (!choices_.isUsedUp()) {
      // Holds its own reference, since a step may add objects and so move the contents of the
      // list.
      const Ref<Object> object = choices_.among(objects_);
      guard(object, [&] { act(*object); });
    }
    rig_.wait(60);
    paint();
  }

 private:
  void act(Object& object) {
    // Of 24 draws, twelve go to properties, two to styles, six to methods, two to painting and two
    // to new objects.
    const size_t kind = choices_.below(24);
    if (kind < 12) return useProperty(object);
    if (kind < 14) return useStyle(object);
    if (kind < 20) return callMethod(object);
    if (kind < 22) return paint();
    addObject(Object::staticClass());
  }

  void paint() {
    trace(QStringLiteral("paint"));
    rig_.wait(20);
    rig_.picture();
  }

  Ref<Object> addObject(const ClassInfo& kind) {
    const Classes& classes = concreteClasses(kind);
    // An abstract kind without concrete classes gives null, which valueFor() passes on as a value.
    if (classes.empty()) return nullptr;
    const Ref<Object> object = objects_.emplace_back(choices_.among(classes)->create());
    auto* component = dynamic_cast<Component*>(object.get());
    const bool isShown = component && !choices_.oneIn(4);
    trace(QStringLiteral("make %1%2").arg(describe(object), isShown ? ", shown" : ""));
    if (isShown) rig_.stage().addChild(component);
    return object;
  }

  void useStyle(Object& object) {
    auto* client = dynamic_cast<IStyleClient*>(&object);
    const auto styles = stylesOf(object.classInfo());
    if (!client || styles.empty()) return;
    const Name name = choices_.among(styles)->name;
    const Value value = oddValue();
    trace(QStringLiteral("style %1.%2 = %3").arg(describe(&object), name.text(), describe(value)));
    client->setStyle(name, value);
  }

  void useProperty(Object& object) {
    const auto properties = object.classInfo().properties();
    if (properties.empty()) return;
    const Property& property = *properties[choices_.below(choices_.below(properties.size()) + 1)];
    const Name name = property.name;
    // A third of the values ignore the property's type. Read-only properties aren't skipped, so
    // they are set as well.
    const Value value = choices_.oneIn(3) ? oddValue() : valueFor(property);
    trace(QStringLiteral("%1.%2 = %3").arg(describe(&object), name.text(), describe(value)));
    object.set(name, value);
    // Reading the value back and turning it into text runs the getter and the conversion too.
    object.get(name).toText();
  }

  void callMethod(Object& object) {
    std::vector<Name> methods;
    // Methods of the bases are included; a name declared at several levels is drawn more often.
    for (const ClassInfo* type = &object.classInfo(); type; type = type->base())
      for (const Method& method : type->ownMethods()) methods.push_back(method.name);
    if (methods.empty()) return;
    const Name name = choices_.among(methods);
    // None to three arguments, however many the method expects.
    Arguments arguments(choices_.below(4));
    QStringList texts;
    for (Value& argument : arguments) {
      argument = oddValue();
      texts += describe(argument);
    }
    trace(QStringLiteral("%1.%2(%3)").arg(describe(&object), name.text(), texts.join(", ")));
    object.call(name, arguments).toText();
  }

  Value valueFor(const Property& property) {
    const QString type = property.type();
    if (!property.choices.isEmpty()) return choices_.among(property.choices);
    if (type == u"Number" || type == u"int" || type == u"uint") return Value(oddNumber(choices_)).toNumber();
    if (type == u"String") return oddText(choices_);
    if (type == u"Boolean") return choices_.oneIn(2);
    const ClassInfo* kind = ClassInfo::find(type);
    // May add an object to the list, so its "make" line is traced before the line of the property
    // that receives it.
    return kind && property.write && choices_.oneIn(2) ? addObject(*kind) : oddValue();
  }

  Value oddValue() {
    // Of ten draws, two are numbers, two texts and two existing objects; null, a boolean, a class
    // and a list get one each.
    switch (choices_.below(10)) {
      case 0:
        return nullptr;
      case 1:
      case 2:
        return Value(oddNumber(choices_)).toNumber();
      case 3:
      case 4:
        return oddText(choices_);
      case 5:
        return choices_.oneIn(2);
      case 6:
        return choices_.among(concreteClasses(Object::staticClass()));
      case 7:
        // The elements of a braced list are evaluated from left to right, so the input bytes are
        // used in a fixed order.
        return make<ObservableList>(std::vector<Value>{choices_.among(objects_), nullptr, oddText(choices_)});
      default:
        return choices_.among(objects_);
    }
  }

  QString describe(const Value& value) const {
    if (!value.isObject()) return value.toText().left(60);
    const auto place = std::ranges::find(objects_, value.object(), &Ref<Object>::get);
    // The number is the object's place in the list. One that isn't there, such as a fresh
    // ObservableList, gets the list's size: #4 when there are four objects.
    return value.object()->classInfo().shortName() + u'#' + QString::number(place - objects_.begin());
  }

  ClosedRig rig_;
  Choices choices_;
  // Declared last and therefore destroyed first, so the objects are let go while the rig still
  // stands.
  std::vector<Ref<Object>> objects_;
};

}  // namespace

void tryMembers(const QByteArray& input) {
  MemberRun(input).run();
}

}  // namespace sarvik::fuzz
