/*
 * Collects in words what is wrong with a loaded document: bindings without a source, points
 * without an answer and scripts that ended in an error. `documentFaults` first gives the points
 * time to answer, then walks the stage once and lets the helpers add their lines. The log of
 * unknown attributes works apart from this, through Qt's message handler, and shares two globals
 * with it.
 */
#include "rig/document_faults.h"

#include <QLoggingCategory>

#include "core/class_info.h"
#include "dashboard/walks/object_walk.h"
#include "kvml/bindings/binding_descriptor.h"
#include "kvml/ikvml_runtime.h"
#include "kvml/internal_document.h"
#include "kvml/markup/kvml_component_descriptor.h"
#include "live/values/value.h"
#include "rig/rig.h"

namespace sarvik {

namespace {

QStringList* attributeLog = nullptr;
QtMessageHandler handlerBefore = nullptr;

void takeMessage(QtMsgType type, const QMessageLogContext& context, const QString& text) {
  if (qstrcmp(context.category, "sarvik.markup") == 0)
    *attributeLog += text;
  else
    handlerBefore(type, context, text);
}

// Null when the binding has its source, or will have it with the content that is made later.
QString missingSource(const BindingDescriptor& binding, const IKVMLRuntime& runtime) {
  const QString& id = binding.sourceObjectId();
  if (id.isEmpty()) return QStringLiteral("it is no {id} or {id.member}");
  if (const Object* source = binding.source()) {
    // Without a member name the binding takes the object itself, so finding the object is enough.
    const Name member = binding.sourceProperty();
    if (!member || source->hasMember(member)) return {};
    return QStringLiteral("%1 has no '%2'").arg(source->describe(), member.text());
  }
  // An id that is only in the descriptor table belongs to content not made yet, so it is no fault.
  const bool isKnown = runtime.internalDocument().find(id) ||
                       runtime.deserializationResult()->descriptorLookupTable.contains(id);
  return isKnown ? QString() : QStringLiteral("there is no '%1'").arg(id);
}

void addBindingFaults(const IKVMLRuntime& runtime, QStringList& faults) {
  if (!runtime.deserializationResult()) return;
  for (const auto& binding : runtime.deserializationResult()->allBindingDescriptors)
    if (const QString reason = missingSource(*binding, runtime); !reason.isNull())
      faults += QStringLiteral("%1=\"%2\": %3")
                    .arg(binding->targetProperty().text(), binding->expression(), reason);
}

void addValueFault(const SarvikValue& value, QStringList& faults) {
  // An error message outranks the missing answer, since it says more.
  if (!value.isUnanswered() && value.errorMessage().isEmpty()) return;
  const QString reason = value.errorMessage().isEmpty() ? QStringLiteral("no answer") : value.errorMessage();
  faults += QStringLiteral("The point '%1': %2").arg(value.dataDefinition()->data(), reason);
}

bool awaitsFirstAnswer(const SarvikValue& value) {
  return value.enabled() && value.isBoundToData() && !value.liveValue() && !value.isUnanswered();
}

bool awaitsFirstAnswers(Object& stage) {
  bool awaits = false;
  walkObjects(&stage, {.enter = [&](Object& object, const ObjectWalk::Way&) {
    const auto* value = dynamic_cast<SarvikValue*>(&object);
    awaits |= value && awaitsFirstAnswer(*value);
    // One waiting value settles the question, so the walk goes no deeper after it.
    return !awaits;
  }});
  return awaits;
}

}  // namespace

QStringList documentFaults(Rig& rig) {
  constexpr int mostSeconds = 15;
  // Asks again after each second of the rig's time, 15 at most, and goes on as soon as no point is
  // waiting. A point still waiting then gets no line unless it counts as unanswered or has an
  // error.
  for (int waited = 0; waited < mostSeconds && awaitsFirstAnswers(rig.stage()); ++waited) rig.wait(1000);
  QStringList faults;
  walkObjects(&rig.stage(), {.enter = [&](Object& object, const ObjectWalk::Way&) {
    if (const auto* document = dynamic_cast<IKVMLStageContainer*>(&object))
      addBindingFaults(*document->runtime(), faults);
    if (const auto* value = dynamic_cast<SarvikValue*>(&object)) addValueFault(*value, faults);
    // Asks for the property first, as only some objects have one by this name.
    if (object.classInfo().property("sessionOutput"_n))
      if (const QString output = object.get("sessionOutput"_n).toText(); output.startsWith("Error: "))
        faults += QStringLiteral("A script: ") + output;
    return true;
  }});
  faults.removeDuplicates();
  return faults;
}

UnknownAttributeLog::UnknownAttributeLog(QStringList& log) {
  // The target must be set before the handler is installed, because `takeMessage` writes through
  // it unchecked. Only one log may live at a time: a second would store `takeMessage` as its own
  // predecessor, and other messages would then call it without end.
  attributeLog = &log;
  QLoggingCategory::setFilterRules("sarvik.markup.debug=true");
  handlerBefore = qInstallMessageHandler(takeMessage);
}

UnknownAttributeLog::~UnknownAttributeLog() {
  qInstallMessageHandler(handlerBefore);
  QLoggingCategory::setFilterRules({});
}

}  // namespace sarvik
