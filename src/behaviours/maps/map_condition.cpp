/*
 * Builds the rows of a value map's table and decides whether a row matches. A change of the value
 * or of a bound goes through readValue() or readRange(), which keep the converted text and
 * numbers, so a search converts nothing per row. For regular expressions, matchString() relies on
 * two helpers that translate the pattern to Qt's dialect and bound the work of a match.
 */
#include "behaviours/maps/map_condition.h"

#include "core/class_info.h"
#include "core/known_words.h"

namespace sarvik {

KV_REGISTER(MapCondition, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "MapCondition")
    .feature(knownWords("type", MapCondition::MATCH_MATCH, MapCondition::MATCH_CONTAIN,
                        MapCondition::MATCH_REG_EXP))
    .property("map", &MapCondition::map, &MapCondition::setMap)
    .method("matchString", &MapCondition::matchString);

namespace {

// Documents hold ECMAScript's expressions. These are the places where Qt's dialect reads them differently.
QString inQtDialect(const QString& pattern) {
  // An escape is taken as one token, so that the bracket in "\[" opens no class. The dot must
  // match line breaks too, or they would drop out of the result.
  static const QRegularExpression token(R"(\\u([0-9a-fA-F]{4})|\\.|\[\^?\]|.)",
                                        QRegularExpression::DotMatchesEverythingOption);
  QString result;
  bool inClass = false;
  for (const QRegularExpressionMatch& match : token.globalMatch(pattern)) {
    const QString text = match.captured();
    if (match.hasCaptured(1))
      result += "\\x{" + match.captured(1) + '}';
    else if (inClass)
      result += text.startsWith('[') ? '\\' + text : text;
    else if (text == u"$")
      result += u"\\z";
    else if (text == u"[^]")
      result += u"[\\s\\S]";
    else
      result += text == u"[]" ? QStringLiteral("(?!)") : text;
    // Inside a class "[]" is a plain bracket followed by the end of the class: "[a[]" becomes
    // "[a\[]".
    inClass = inClass ? text.startsWith('\\') || !text.endsWith(']') : text == u"[";
  }
  return result;
}

// The limit on the steps holds for one starting place only. So the expression walks through the text itself,
// and without the shortcuts whose steps are not counted.
QRegularExpression limitedExpression(const QString& pattern) {
  const QString translated = inQtDialect(pattern);
  // Checked alone first, because "a)(b" is invalid but would become valid inside the group added
  // below.
  if (const QRegularExpression alone(translated); !alone.isValid()) return alone;
  return QRegularExpression(R"((*LIMIT_MATCH=1000000)(*NO_JIT)(*NO_AUTO_POSSESS)\A[\s\S]*?(?:)" + translated +
                            ')');
}

}  // namespace

Ref<MapCondition> MapCondition::createForValue(const Value& value, const Value& output) {
  auto row = make<MapCondition>();
  row->setValue(value);
  row->setMap(output);
  return row;
}

Ref<MapCondition> MapCondition::createForMinMax(double min, double max, const Value& output) {
  auto row = make<MapCondition>();
  row->setMin(min);
  row->setMax(max);
  row->setMap(output);
  return row;
}

void MapCondition::setMap(const Value& output) {
  if (same(map(), output)) return;
  const Value old = output_.replace(output);
  announce("map"_n, old, output);
}

void MapCondition::readValue() {
  text_ = fromValue<QString>(value_);
  // The compiled expression belongs to the old text and would go on matching it.
  expression_.reset();
}

// A bound that is not set counts as 0.
void MapCondition::readRange() {
  lowest_ = min_.isNone() ? 0 : min_.toNumber();
  highest_ = max_.isNone() ? 0 : max_.toNumber();
}

bool MapCondition::matchString(const QString& text) const {
  if (type_ == MATCH_MATCH) return text == text_;
  if (type_ == MATCH_CONTAIN) return text_.isEmpty() || text.contains(text_);
  if (type_ != MATCH_REG_EXP) return false;
  // An invalid expression is kept as well, so it is not compiled again at each search.
  if (!expression_) expression_ = limitedExpression(text_);
  return expression_->isValid() && expression_->match(text).hasMatch();
}

}  // namespace sarvik
