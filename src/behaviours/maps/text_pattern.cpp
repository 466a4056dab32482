/*
 * Fills the tokens in square brackets of a pattern with what a source says. Each token is offered
 * to sourceToken() first and to numberToken() next; one that neither knows stays in the text,
 * brackets included.
 */
#include "behaviours/maps/text_pattern.h"

#include <QRegularExpression>

#include "core/numbers.h"
#include "live/definitions/enum_data_definition.h"
#include "live/values/value.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/texts/type_util.h"

namespace sarvik {

namespace {

QString stateNames(const SarvikEnumDataDefinition& definition) {
  QStringList names;
  for (const Value& state : itemsOf(definition.valueList())) names.append(textOf(state.object(), "name"_n));
  return names.join('\n');
}

// An empty text means that the token is known but has nothing to say, and it vanishes. No result
// leaves it standing: without a definition "[Path]" disappears, but "[Unit]" remains.
std::optional<QString> sourceToken(QStringView token, const IMapValue& source) {
  const auto* live = dynamic_cast<const SarvikValue*>(&source);
  const SarvikDataDefinition* definition = live ? live->dataDefinition().get() : nullptr;
  if (token == u"Value") return source.value();
  if (token == u"Unit" && definition) return definition->unit();
  if (token == u"Path") return definition ? definition->data() : QString();
  if (token == u"Name") return live ? live->name() : QString();
  if (token == u"NodeName") return live ? live->nodeName() : QString();
  if (token == u"NodePath") return live ? live->absoluteNodeOrd() : QString();
  if (const auto* states = dynamic_cast<const SarvikEnumDataDefinition*>(definition);
      states && token == u"Enum")
    return stateNames(*states);
  return {};
}

std::optional<QString> numberToken(const QString& token, double number) {
  // ",00.0" asks for grouping, two integer digits and one decimal. A run of x gives hexadecimal
  // digits, padded to its length but never cut: 255 is "00ff" for "xxxx" and "FF" for "X".
  static const QRegularExpression form(R"(\A(?:(,?)(0+)(?:\.(0+))?|x+|X+)\z)");
  const QRegularExpressionMatch match = form.match(token);
  if (!match.hasMatch()) return {};
  if (match.hasCaptured(2))
    return SarvikTypeUtil::formatNumber(number, int(match.capturedLength(2)), int(match.capturedLength(3)),
                                        match.capturedLength(1) > 0);
  const QString digits = QString::number(toUInt32(number), 16).rightJustified(token.size(), '0');
  return token.front() == 'X' ? digits.toUpper() : digits;
}

}  // namespace

QString fillTextPattern(const QString& pattern, const IMapValue& source, double number) {
  QString result = "";
  qsizetype done = 0;
  while (true) {
    // The search goes on in the pattern, not in the result, so brackets within an inserted text
    // are not read as tokens. In "value is [Value]." the brackets are at 9 and 15, and the rest is
    // copied from 16. A bracket that is never closed is copied as it is.
    const qsizetype open = pattern.indexOf('[', done), close = open < 0 ? -1 : pattern.indexOf(']', open);
    if (close < 0) return result + pattern.mid(done);
    const QString token = pattern.mid(open + 1, close - open - 1);
    std::optional<QString> text = sourceToken(token, source);
    if (!text) text = numberToken(token, number);
    result += pattern.mid(done, open - done) + text.value_or('[' + token + ']');
    done = close + 1;
  }
}

}  // namespace sarvik
