#include "core/observable_list.h"
#include "fuzz/closed_rig.h"
#include "fuzz/odd_values.h"
#include "fuzz/targets.h"

namespace sarvik::fuzz {

namespace {

const std::vector<const ClassInfo*>& concreteClasses() {
  static const auto classes = [] {
    std::vector<const ClassInfo*> concrete;
    for (const ClassInfo* type : ClassInfo::all())
      if (!type->isAbstract()) concrete.push_back(type);
    std::ranges::sort(concrete, {}, &ClassInfo::fullName);
    return concrete;
  }();
  return classes;
}

// A few objects that are given to each other, as a script could do it.
class MemberRun {
 public:
  explicit MemberRun(const QByteArray& input) : choices_(input) {}

  void run() {
    addObject();
    for (int step = 0; step < 24 && !choices_.isUsedUp(); ++step) {
      const Ref<Object> object = choices_.among(objects_);
      guard(object, [&] { act(*object); });
    }
    rig_.wait(60);
    rig_.picture();
  }

 private:
  void act(Object& object) {
    const size_t kind = choices_.below(12);
    if (kind < 6) return useProperty(object);
    if (kind < 10) return callMethod(object);
    if (kind < 11) return rig_.wait(20);
    addObject();
  }

  void addObject() {
    const Ref<Object> object = objects_.emplace_back(choices_.among(concreteClasses())->create());
    auto* component = dynamic_cast<Component*>(object.get());
    const bool isShown = component && !choices_.oneIn(4);
    trace(QStringLiteral("make %1%2").arg(describe(object), isShown ? ", shown" : ""));
    if (isShown) rig_.stage().addChild(component);
  }

  void useProperty(Object& object) {
    const auto properties = object.classInfo().properties();
    if (properties.empty()) return;
    const Name name = properties[choices_.below(choices_.below(properties.size()) + 1)]->name;
    const Value value = oddValue();
    trace(QStringLiteral("%1.%2 = %3").arg(describe(&object), name.text(), describe(value)));
    object.set(name, value);
    object.get(name).toText();
  }

  void callMethod(Object& object) {
    std::vector<Name> methods;
    for (const ClassInfo* type = &object.classInfo(); type; type = type->base())
      for (const Method& method : type->ownMethods()) methods.push_back(method.name);
    if (methods.empty()) return;
    const Name name = choices_.among(methods);
    Arguments arguments(choices_.below(4));
    QStringList texts;
    for (Value& argument : arguments) {
      argument = oddValue();
      texts += describe(argument);
    }
    trace(QStringLiteral("%1.%2(%3)").arg(describe(&object), name.text(), texts.join(", ")));
    object.call(name, arguments).toText();
  }

  Value oddValue() {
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
        return choices_.among(concreteClasses());
      case 7:
        return make<ObservableList>(std::vector<Value>{choices_.among(objects_), nullptr, oddText(choices_)});
      default:
        return choices_.among(objects_);
    }
  }

  QString describe(const Value& value) const {
    if (!value.isObject()) return value.toText().left(60);
    const auto place = std::ranges::find(objects_, value.object(), &Ref<Object>::get);
    return value.object()->classInfo().shortName() + u'#' + QString::number(place - objects_.begin());
  }

  ClosedRig rig_;
  Choices choices_;
  std::vector<Ref<Object>> objects_;
};

}  // namespace

void tryMembers(const QByteArray& input) {
  MemberRun(input).run();
}

}  // namespace sarvik::fuzz
