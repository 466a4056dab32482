#include "script/script.h"

#include <QCache>
#include <QRegularExpression>
#include <QScopedValueRollback>
#include <map>

#include "core/error.h"
#include "core/function.h"
#include "script/interpreter.h"

namespace sarvik {

// Only what the text mentions crosses to the engine: most contexts are far larger than their scripts.
struct Script::Program {
  struct Word {
    Name name;
    bool assigned;  // somewhere in the text, and no global
  };
  QJSValue start;
  QJSValue startForEach;
  bool reachesBeyondItsWords = false;  // it takes `this` as a whole, or may write to a member
  QJSValue absent;                     // in place of the value of a word that is no member
  std::vector<Word> words;

  bool mentions(Name name) const { return std::ranges::find(words, name, &Word::name) != words.end(); }
};

namespace {

Ref<Function> printing(const std::function<void(const QString&)>& print) {
  return make<Function>([print](const Arguments& values) {
    if (!print) return Value();
    QString text;
    if (values.size() > 1)
      text = scriptFormat(values[0].toText(), Arguments(values.begin() + 1, values.end()));
    else
      for (const Value& value : values) text += value.toText();
    print(text);
    return Value();
  });
}

// The members as a script sees them that takes them by computed names.
QJSValue wholeContext(Record& context, Name ownName) {
  Interpreter& interpreter = Interpreter::instance();
  QJSValue members = interpreter.newObject();
  interpreter.faces().remember(members, &context);
  members.setProperty(ownName.text(), members);
  for (const auto& [name, value] : context.members())
    members.setProperty(name.text(), interpreter.faces().toScript(value));
  return members;
}

// `var name:Type` is how older dashboards declare their variables.
QString withoutTypes(QString text) {
  static const QRegularExpression type(QStringLiteral("(\\bvar\\s+[\\w$]+)\\s*:\\s*[\\w$.*]+"));
  return text.replace(type, QStringLiteral("\\1"));
}

// The text as an expression, as statements that end with one, and as it stands: the first that can be read
// tells the value.
QStringList readings(const QString& text) {
  qsizetype end = text.size();
  while (end > 0 && (text[end - 1].isSpace() || text[end - 1] == u';')) --end;
  const qsizetype last = text.first(end).lastIndexOf(u';') + 1;
  const QString ending = text.sliced(last, end - last);
  QStringList bodies = {QStringLiteral("return (%1\n)").arg(text)};
  if (!ending.trimmed().startsWith(QStringLiteral("function")))
    bodies += text.first(last) + QStringLiteral("return (%1\n)").arg(ending);
  return bodies += text;
}

// The function, and the reading that it was made of.
std::pair<QJSValue, QString> compile(const QString& text) {
  QJSValue function;
  for (const QString& source : {text, withoutTypes(text)})
    for (const QString& body : readings(source)) {
      function = Interpreter::instance().evaluate(
          QStringLiteral("(function() { with (arguments[0]) with (arguments[1]) with (arguments[2]) { ") +
          body + QStringLiteral("\n} })"));
      if (!function.isError()) return {function, body};
    }
  return {Interpreter::checked(function, int(text.count(u'\n')) + 1), text};
}

// The names that the text may take from its context, and whether it assigns them.
std::map<QString, bool> wordsOf(const QString& text) {
  static const QRegularExpression word(
      QStringLiteral("(\\+\\+|--)?([\\p{L}_$][\\w$]*)\\s*"
                     "(=(?![=>])|(?:[-+*/%&|^]|<<|>>>?)=|\\+\\+|--|(?:in|of)\\b)?"),
      QRegularExpression::UseUnicodePropertiesOption);
  std::map<QString, bool> words;
  for (auto match = word.globalMatch(withoutTypes(text)); match.hasNext();) {
    const QRegularExpressionMatch found = match.next();
    words[found.captured(2)] |= found.hasCaptured(1) || found.hasCaptured(3);
  }
  return words;
}

}  // namespace

Script::Script(const QString& text) {
  static auto& known = *new QCache<QString, std::shared_ptr<const Program>>(1 << 20);  // characters
  if (const auto* program = known.object(text)) {
    program_ = *program;
    return;
  }
  const Interpreter::Run run;
  const auto [body, reading] = compile(text);

  Interpreter& interpreter = Interpreter::instance();
  const QJSValue& prelude = interpreter.faces().prelude();
  auto program = std::make_shared<Program>();
  std::vector<Value> names;
  for (const auto& [name, assigned] : wordsOf(text)) {
    program->words.push_back({name, assigned && !interpreter.isGlobal(name)});
    names.emplace_back(name);
  }
  program->start =
      prelude.property(QStringLiteral("program")).call({body, interpreter.faces().toScript(names)});
  program->startForEach = prelude.property(QStringLiteral("programForEach"))
                              .call({body, interpreter.faces().toScript(names), reading});
  static const QRegularExpression wholeSelf(QStringLiteral("\\bthis\\b(?!\\s*\\.)|\\b(?:eval|delete)\\b"));
  program->reachesBeyondItsWords =
      text.contains(wholeSelf) || std::ranges::any_of(program->words, &Program::Word::assigned);
  program->absent = prelude.property(QStringLiteral("absent"));
  program_ = program;
  known.insert(text, new std::shared_ptr<const Program>(program), text.size() + 1);
}

Value Script::run(Record& context, const ScriptOptions& options) const {
  if (!program_) return {};
  Interpreter& interpreter = Interpreter::instance();
  Faces& faces = interpreter.faces();
  const Faces::Visit visit(faces);
  const QScopedValueRollback watching(faces.wroteObject, options.wroteObject);

  QJSValue functions = interpreter.newObject();
  if (program_->mentions("printf"_n))
    functions.setProperty(QStringLiteral("printf"), faces.toScript(printing(options.print)));
  QJSValueList arguments = {options.self ? faces.toScript(options.self) : QJSValue(), functions, QJSValue()};
  if (options.contextName && program_->mentions(options.contextName))
    arguments[2] = wholeContext(context, options.contextName);
  for (const auto& [name, assigned] : program_->words) {
    const Value* value = context.members().find(name);
    const Value* function = options.functions ? options.functions->members().find(name) : nullptr;
    if (function) functions.setProperty(name.text(), faces.toScript(*function));
    const bool known = value || function || (options.self && options.self->hasMember(name));
    arguments += value ? faces.toScript(*value) : assigned && !known ? QJSValue() : program_->absent;
  }

  const Interpreter::Run run(options.timeLimit);
  const QJSValue outcome = interpreter.call(program_->start, arguments);
  for (quint32 i = 2; !outcome.property(i).isUndefined(); i += 2) {
    const Name name = outcome.property(i).toString();
    const Value value = interpreter.read(outcome.property(i + 1));
    if (value.object() != &context && !same(context.get(name), value)) context.set(name, value);
  }
  Interpreter::checked(outcome.property(1));
  return interpreter.read(outcome.property(0));
}

// Not when one run may see what an earlier one led to: through a member that it writes, or through an object
// of the context.
bool Script::runsInBulk(const Record& context) const {
  return !program_->reachesBeyondItsWords &&
         std::ranges::none_of(program_->words, [&](const Program::Word& word) {
           const Value value = context.get(word.name);
           return value.isObject() && !value.as<Function>();
         });
}

// The members that the text mentions cross to the engine as arrays, and the loop runs there: ten times as
// fast as a face for each object. Returns how many runs were made in time.
size_t Script::runInBulk(const List& selves, Record& context, const Outcome& outcome) const {
  constexpr size_t batch = 2000;
  Interpreter& interpreter = Interpreter::instance();
  Faces& faces = interpreter.faces();
  for (size_t first = 0; first < selves.size(); first += batch) {
    const Faces::Visit visit(faces);
    const size_t count = std::min(batch, selves.size() - first);
    QJSValue shared = interpreter.newObject();
    QJSValueList arguments = {uint(count), shared};
    for (const Program::Word& word : program_->words) {
      if (context.hasMember(word.name))
        shared.setProperty(word.name.text(), faces.toScript(context.get(word.name)));
      std::vector<Value> members(count);
      for (size_t i = 0; i < count; ++i)
        if (const Object* self = selves[first + i].object()) members[i] = self->get(word.name);
      arguments += std::ranges::all_of(members, &Value::isUndefined) ? QJSValue() : faces.toScript(members);
    }
    std::vector<Value> results(count);
    try {
      const Interpreter::Run run;
      const QJSValue given = interpreter.call(program_->startForEach, arguments);
      for (size_t i = 0; i < count; ++i) results[i] = interpreter.read(given.property(quint32(i)));
    } catch (const Error&) {
      return first;
    }
    for (size_t i = 0; i < count; ++i) outcome(first + i, results[i]);
  }
  return selves.size();
}

void Script::runForEach(const List& selves, Record& context, const Outcome& outcome) const {
  const bool inBulk = program_ && runsInBulk(context);
  bool givenUp = inBulk;
  for (size_t position = inBulk ? runInBulk(selves, context, outcome) : 0; position < selves.size();
       ++position) {
    Value result;
    try {
      if (!givenUp) result = run(context, {.self = selves[position].object()});
    } catch (const Error& error) {
      givenUp = error.number() == tookTooLong;
    }
    outcome(position, result);
  }
}

}  // namespace sarvik
