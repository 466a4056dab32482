#include "runtime/texts/name_tokens.h"

#include <QRegularExpression>

namespace sarvik {

namespace {

QString literal(const QString& text) {
  return text;
}

QString escaped(const QString& text) {
  return text.toHtmlEscaped();
}

QString escapedBetweenTags(const QString& text) {
  static const QRegularExpression tags(QStringLiteral("&lt;(/?[bi]|br ?/?)&gt;"),
                                       QRegularExpression::CaseInsensitiveOption);
  return escaped(text).replace(tags, QStringLiteral("<\\1>"));
}

using Write = QString (*)(const QString& text);

QString fill(const QString& text, const std::vector<TokenSource>& sources, Write writeText,
             Write writeValue) {
  QString result;
  qsizetype written = 0;
  // A percent sign that opens no known token is text, and the next one may open a token.
  for (qsizetype open = text.indexOf(u'%'), close; open >= 0; open = close) {
    close = text.indexOf(u'%', open + 1);
    if (close <= open + 1) continue;
    const QString name = text.sliced(open + 1, close - open - 1);
    std::optional<QString> value;
    for (auto source = sources.begin(); source != sources.end() && !value; ++source) value = (*source)(name);
    if (!value) continue;
    result += writeText(text.mid(written, open - written)) + writeValue(*value);
    written = close + 1;
    close = text.indexOf(u'%', written);
  }
  return result + writeText(text.mid(written));
}

}  // namespace

TokenSource membersOf(Ref<Object> object) {
  return [object = std::move(object)](const QString& name) -> std::optional<QString> {
    QString second = name;
    if (const auto at = second.indexOf(QLatin1String("ormatted")); at >= 0) second.remove(at + 5, 1);
    for (const QString& candidate : {name, second})
      if (const Name member = Name::known(candidate); member && object->hasMember(member))
        return object->get(member).toText();
    return {};
  };
}

QString fillTokens(const QString& text, const std::vector<TokenSource>& sources) {
  return fill(text, sources, literal, literal);
}

QString fillMarkup(const QString& text, const std::vector<TokenSource>& sources) {
  return fill(text, sources, escapedBetweenTags, escaped);
}

}  // namespace sarvik
