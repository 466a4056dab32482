/*
 * Runs a container's script with its dynamic properties as variables and writes changed results
 * back to them. Requests set a flag and invalidate the container; commit() then renews the
 * listening and starts at most one run. While listening, a changed property value or a change in a
 * table held by a property asks for the next run. isRunning_ and the author of a table change keep
 * a script from setting itself off. Texts that were stopped for taking too long are shared between
 * all runners, so copies rest together.
 */
#include "canvas/machinery/container_script.h"

#include <QScopedValueRollback>

#include "canvas/machinery/container_machinery.h"
#include "canvas/properties/dynamic_property.h"
#include "core/error.h"
#include "core/weak_table.h"
#include "runtime/texts/script_functions.h"
#include "script/script.h"
#include "sheets/model/table_data.h"

namespace sarvik {

namespace {

// Every run of a script that never ends holds up the whole screen. So its text rests once it was stopped,
// also in the copies that repeaters and symbols make of it, and twice as long each time. It is tried again at
// all because the values may have been to blame.
struct Rest {
  QString script;
  QString output;
  double length = 0;  // milliseconds
  double end = 0;
};

constexpr double firstRest = 60'000;

// By the container in which the script was stopped.
WeakTable<Rest>& rests() {
  // Never freed, so nothing that runs at program exit can meet a destroyed table.
  static auto& rests = *new WeakTable<Rest>;
  return rests;
}

Rest* restOf(const QString& script) {
  for (const auto& container : rests().keys())
    if (Rest* rest = rests().find(container); rest->script == script) return rest;
  return nullptr;
}

void putToRest(Container& container, const QString& script, const QString& output) {
  Rest* rest = restOf(script);
  if (!rest) rest = &(rests()[&container] = {.script = script, .output = output});
  // The first stop gives max(60000, 0) = 60000 ms, the second 120000, the third 240000. A stop in
  // a copy finds the same entry and lengthens it.
  rest->length = std::max(firstRest, 2 * rest->length);
  rest->end = monotonicTime() + rest->length;
}

}  // namespace

void ContainerScript::requestRun() {
  isRunRequested_ = true;
  container_.invalidateProperties();
}

void ContainerScript::requestListening() {
  isListeningRequested_ = true;
  container_.invalidateProperties();
}

void ContainerScript::commit() {
  if (std::exchange(isListeningRequested_, false)) {
    stopListening();
    if (machinery_.executeOnChange()) listen();
  }
  // Returns before the request is taken, so one made during a run survives for a later commit.
  if (isRunning_) return;
  if (std::exchange(isRunRequested_, false) && !machinery_.script().isEmpty()) execute();
}

void ContainerScript::takeBackReferences() {
  if (references_) std::exchange(references_, nullptr)->takeBackLater();
}

// --- changes ---

void ContainerScript::listen() {
  // The list is remembered because the machinery may already hold another one when stopListening()
  // has to detach from it.
  properties_ = machinery_.dynamicProperties();
  if (!properties_) return;
  properties_->addEventListener("collectionChange"_n, {this, &ContainerScript::propertiesChanged});
  followTables();
}

void ContainerScript::stopListening() {
  if (properties_)
    properties_->removeEventListener("collectionChange"_n, {this, &ContainerScript::propertiesChanged});
  properties_ = nullptr;
  forgetTables();
}

void ContainerScript::followTables() {
  // Starts afresh at each call, since a property may hold another table by now; without this,
  // tables would be listened to twice.
  forgetTables();
  for (const auto& property : propertiesIn(properties_)) {
    auto* table = property->value().as<KvTableData>();
    if (!table) continue;
    table->addEventListener("changed"_n, {this, &ContainerScript::tableChanged});
    tables_.emplace_back(table);
  }
}

void ContainerScript::forgetTables() {
  for (const auto& table : std::exchange(tables_, {}))
    if (table) table->removeEventListener("changed"_n, {this, &ContainerScript::tableChanged});
}

// A trigger that falls back by itself asks for nothing.
static bool asksForRun(const Value& item) {
  const auto* change = item.as<PropertyChangeEvent>();
  const auto* property = change ? dynamic_cast<DynamicProperty*>(change->source()) : nullptr;
  if (!property || change->property() != "value"_n) return false;
  // A trigger going to true asks for a run and its fall back to false does not. An ordinary
  // property that becomes false does ask.
  return !property->isTrigger() || !looselyEqual(property->value(), false);
}

void ContainerScript::propertiesChanged(CollectionEvent& event) {
  followTables();
  // writeResults() sets properties while isRunning_ holds. Without the test, a script that changes
  // its own variables would ask for itself again and again.
  if (!isRunning_ && std::ranges::any_of(event.items(), asksForRun)) requestRun();
}

void ContainerScript::tableChanged(Event& event) {
  const auto* table = dynamic_cast<KvTableData*>(event.currentTarget());
  if (table && table->changedBy() != &container_) requestRun();
}

// --- a run ---

void ContainerScript::execute() {
  const Ref<Container> kept = &container_;
  const QScopedValueRollback running(isRunning_, true);
  // A copy, so that a script which replaces its own text still rests under the text that ran.
  const QString script = machinery_.script();
  // A resting script shows its old output again. The request is used up, so a new one is needed
  // once the rest is over.
  if (const Rest* rest = restOf(script); rest && monotonicTime() < rest->end)
    return machinery_.setSessionOutput(QString(rest->output));
  const Ref<Record> context = prepareContext();
  machinery_.setSessionOutput(QStringLiteral(""));
  const auto print = [this](const QString& text) {
    machinery_.setSessionOutput(machinery_.sessionOutput() + text);
  };
  const auto wroteObject = [this](Object& holder, Name member) {
    if (!references_) references_ = make<LeftReferences>();
    references_->note(holder, member);
  };
  try {
    Script(script).run(*context, {.functions = &functions(),
                                  .contextName = "_DYAMIC_PROPERTIES_"_n,
                                  .print = print,
                                  .wroteObject = wroteObject});
  } catch (const Error& error) {
    const QString output = QStringLiteral("Error: ") + error.text();
    machinery_.setSessionOutput(output);
    if (error.number() == Script::tookTooLong) {
      putToRest(container_, script, output);
      reportError(&container_, error.text());
    }
  }
  // Reached after an error as well: what the script had set by then is written back.
  writeResults(*context);
}

Ref<Record> ContainerScript::prepareContext() const {
  Ref<Record> context = Record::of({{"parent"_n, &container_}});
  for (const auto& property : propertiesIn(machinery_.dynamicProperties()))
    context->set(property->name(), property->value());
  return context;
}

const Record& ContainerScript::functions() {
  if (functions_) return *functions_;
  functions_ = make<Record>();
  for (Name name : {"string2Date"_n, "formatDate"_n}) functions_->set(name, scriptFunction(name));
  for (Name name : {"setTableRows"_n, "setTableColumns"_n, "getTableRows"_n, "getTableColumns"_n,
                    "getTableColumnMetas"_n, "refreshPI"_n})
    functions_->set(name, make<BoundMethod>(&container_, name));
  return *functions_;
}

static Value plainForm(const Value& value) {
  return value.isNone() || value.isSimple() ? value : Value(value.toText());
}

void ContainerScript::writeResults(const Record& context) {
  const auto properties = propertiesIn(machinery_.dynamicProperties());
  MemberMap before;
  // Noted before the first write, because setting one property may change others through their
  // listeners, and the comparison must not see that.
  for (const auto& property : properties) before[property->name()] = property->value();
  for (const auto& property : properties) {
    const Name name = property->name();
    const Value* result = context.members().find(name);
    // The same object as before is left alone, even if its contents changed; otherwise plainForm()
    // would replace it with its text.
    if (!result || (result->isObject() && strictlyEqual(*result, before[name]))) continue;
    const Value plain = plainForm(*result);
    if (!looselyEqual(plain, plainForm(before[name]))) property->setValue(plain);
  }
}

}  // namespace sarvik
