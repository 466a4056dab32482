/*
 * Turns the text of a point into the text for one attribute. The base class calls onDataChange
 * with the new text; a converter picks what belongs to it and passes that to feed, where a null
 * text stands for the document's own value. BooleanListener also listens to a point given to
 * consult, and both ways end in decide.
 */
#include "px/bindings/converters.h"

#include <QRegularExpression>

#include "core/class_info.h"
#include "core/numbers.h"

namespace sarvik {

KV_REGISTER(SimpleListener, OrdListenerForSingleAttribute, "com.tolvane.px.components.bindings");
KV_REGISTER(BooleanListener, OrdListenerForSingleAttribute, "com.tolvane.px.components.bindings");
KV_REGISTER(NumericListener, OrdListenerForSingleAttribute, "com.tolvane.px.components.bindings");
KV_REGISTER(StatusListener, OrdListenerForSingleAttribute, "com.tolvane.px.components.bindings");

namespace {

// What precedes the first brace counts, so "True {ok}" is read as "true". Other words give no
// state, which differs from false.
std::optional<bool> stateIn(const QString& text) {
  const QString word = text.section(u'{', 0, 0).trimmed().toLower();
  if (word == u"true" || word == u"1") return true;
  if (word == u"false" || word == u"0") return false;
  return {};
}

double boundIn(const QString& text) {
  constexpr double endless = std::numeric_limits<double>::infinity();
  // Text that gives no number, other than "-inf", counts as plus infinity.
  if (const double number = parseFloat(text); !std::isnan(number)) return number;
  return text == u"-inf" ? -endless : endless;
}

}  // namespace

void BooleanListener::consult(SarvikValue& point) {
  point_ = &point;
  point.addEventListener("valueChanged"_n, {this, &BooleanListener::decide});
}

void BooleanListener::onDataChange(const QString& text) {
  text_ = text;
  decide();
}

void BooleanListener::decide() {
  if (text_.isEmpty()) return;
  std::optional<bool> state = stateIn(text_);
  if (!state && point_ && point_->rawValue().isText()) state = stateIn(point_->rawValue().toText());
  // An unreadable text keeps the last state, and a repeated state feeds nothing. state_ starts
  // empty, so the first state found gets through.
  if (!state || std::exchange(state_, state) == state) return;
  if (trueValue_.isNull() && falseValue_.isNull()) return feed(Value(*state).toText());
  feed(*state ? trueValue_ : falseValue_);
}

void NumericListener::readMap(const QString& map) {
  for (const QString& entry : map.section(u' ', 1, 1).split(u';', Qt::SkipEmptyParts)) {
    const QStringList pieces = entry.split(u'=');
    const QString& key = pieces.first();
    if (key == u"default")
      setDefaultValue(pieces.value(1));
    else
      rangeValues.push_back(
          {boundIn(key.section(u':', 0, 0)), boundIn(key.section(u':', 1, 1)), pieces.value(1)});
  }
}

void NumericListener::onDataChange(const QString& text) {
  const double number = parseFloat(text);
  // NaN fails both comparisons and so gets the default. With "-inf:10=a;10:20=b" the number 10
  // fits both ranges and gives a.
  const auto range = std::ranges::find_if(rangeValues, [number](const auto& candidate) {
    return candidate.lo <= number && number <= candidate.hi;
  });
  feed(range == rangeValues.end() ? defaultValue_ : range->value);
}

void StatusListener::onDataChange(const QString& text) {
  static const QStringList byGravity = {"disabled", "fault", "down", "alarm", "stale", "overridden", "null"};
  static const QRegularExpression separator(QStringLiteral("\\W+"));
  const QStringList flags = text.split(separator, Qt::SkipEmptyParts);
  // Grave flags are tried first, in their fixed order, then the flags in the order of the text. A
  // flag without a mapping is passed over in favour of the next.
  for (const QString& flag : byGravity + flags)
    if (flags.contains(flag) && statusValueMappings.contains(flag)) return feed(statusValueMappings[flag]);
  feed({});
}

}  // namespace sarvik
