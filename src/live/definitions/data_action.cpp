#include "live/definitions/data_action.h"

#include "core/class_info.h"
#include "live/contracts/api.h"
#include "live/definitions/data_definition.h"
#include "live/definitions/element_texts.h"
#include "runtime/texts/string_util.h"

namespace sarvik {

KV_REGISTER(SarvikDataAction, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikDataAction")
    .property("dataDefinition", &SarvikDataAction::dataDefinition, &SarvikDataAction::setDataDefinition)
    .transient()
    .member("parent")
    .transient();

namespace {

struct ArgumentType {
  const char* text;
  const char* type;  // none: takes no argument
  bool isOverride;
};
constexpr ArgumentType argumentTypes[] = {
    {"control:Override", nullptr, true},
    {"control:EnumOverride", "enum", true},
    {"control:NumericOverride", "numeric", true},
    {"control:StringOverride", "string", true},
    {"control:BooleanOverride", "boolean", true},
    {"number", "numeric", false},
    {"null", nullptr, false},
};

}  // namespace

SarvikDataAction::SarvikDataAction(const Xml* element, SarvikDataDefinition* definition) {
  if (element) read(*element);
  setDataDefinition(definition);
}

void SarvikDataAction::read(const Xml& element) {
  setName(childText(element, "name"));
  setReturnType(childText(element, "returnType"));

  QStringList types;
  for (const Xml* type : element.elements("parameterType")) types += textOf(*type);
  if (types.isEmpty()) return;
  QString type = types.join(u'|');
  if (types.size() > 1) {
    type = StringUtil::replaceFirst(type, u"number", "numeric");
  } else {
    for (const ArgumentType& known : argumentTypes)
      if (type == QLatin1String(known.text)) {
        setUseDuration(known.isOverride);
        type = known.type ? QString::fromLatin1(known.type) : QString();
        break;
      }
  }
  setParameterType(type);
}

void SarvikDataAction::setDataDefinition(SarvikDataDefinition* definition) {
  assign(dataDefinition_, definition, "dataDefinition"_n, [&] {
    if (definition && !definition->parent()) definition->setParent(this);
  });
}

Ref<SarvikDataAction> SarvikDataAction::clone(SarvikDataDefinition* definition) const {
  auto copy = make<SarvikDataAction>(nullptr, definition);
  copy->setName(name());
  copy->setParameterType(parameterType());
  copy->setReturnType(returnType());
  copy->setUseDuration(useDuration());
  return copy;
}

void SarvikDataAction::invoke(ISarvikAPI::TextReply reply, const Value& parameter, const QString& duration) {
  const Ref<SarvikDataDefinition> definition = dataDefinition_.get();
  if (!definition) return;
  if (definition->actualHost().isNull()) definition->setHost({});
  SarvikAPI::getInstance(definition->actualHost(), true)
      ->invoke(std::move(reply), *definition, name(), parameter, duration);
}

}  // namespace sarvik
