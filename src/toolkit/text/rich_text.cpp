/*
 * Converts formatted text between runs, one look for each character, and markup. looksOf() spreads
 * runs over the characters and runsOf() gathers equal neighbours again, while writeRichText() cuts
 * the text into paragraphs and those into stretches of equal look. Both ways need the same base
 * format, since what equals it is left unsaid.
 */
#include "toolkit/text/rich_text.h"

#include "core/numbers.h"
#include "core/object.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

std::vector<TextLook> looksOf(const std::vector<TextRun>& runs, int length, const TextFormat& base) {
  std::vector<TextLook> looks(length, {base, {}});
  // Runs must lie within length, as nothing is checked here; where two overlap, the later one
  // wins.
  for (const TextRun& run : runs)
    std::fill_n(looks.begin() + run.start, run.length, TextLook{run.format, run.link});
  return looks;
}

std::vector<TextRun> runsOf(const std::vector<TextLook>& looks, const TextFormat& base) {
  std::vector<TextRun> runs;
  for (int at = 0; at < int(looks.size()); ++at) {
    if (looks[at] == TextLook{base, {}}) continue;
    // An equal neighbour that is not base has already opened the last run. Of four characters with
    // the middle two bold, one run {1, 2} comes out.
    if (at > 0 && looks[at] == looks[at - 1])
      ++runs.back().length;
    else
      runs.push_back({at, 1, looks[at].format, looks[at].link});
  }
  return runs;
}

static QString attributeText(const char* name, const QString& value) {
  return QStringLiteral(" %1=\"%2\"").arg(QLatin1String(name), value.toHtmlEscaped());
}

static QString withLook(const QString& text, const TextLook& look, const TextFormat& base) {
  QString markup = text.toHtmlEscaped();
  // Each call encloses what is there, so the first tag is innermost: bold italic "a<b" gives
  // <B><I>a&lt;b</I></B>.
  auto wrap = [&markup](const char* tag, const QString& attributes = {}) {
    markup = QStringLiteral("<%1%2>%3</%1>").arg(QLatin1String(tag), attributes, markup);
  };
  const TextFormat& format = look.format;
  // An underline on a link is not written.
  if (format.underline && !base.underline && look.link.isEmpty()) wrap("U");
  if (format.italic && !base.italic) wrap("I");
  if (format.bold && !base.bold) wrap("B");
  if (!look.link.isEmpty()) wrap("A", attributeText("HREF", look.link));
  QString font;
  if (format.face != base.face) font += attributeText("FACE", format.face);
  if (format.size != base.size) font += attributeText("SIZE", numberToText(format.size));
  if (format.color != base.color) font += attributeText("COLOR", toColor(format.color).name().toUpper());
  if (format.letterSpacing != base.letterSpacing)
    font += attributeText("LETTERSPACING", numberToText(format.letterSpacing));
  if (!font.isEmpty()) wrap("FONT", font);
  return markup;
}

QString writeRichText(const QString& text, const std::vector<TextLook>& looks, const TextFormat& base) {
  QString markup = QStringLiteral("");
  const int length = int(text.size());
  // start may equal length, so a final newline yields one more, empty paragraph: "a\n" gives two.
  // An empty text gives no markup at all.
  for (int start = 0, end = 0; start <= length && length > 0; start = end + 1) {
    end = int(text.indexOf(u'\n', start));
    if (end < 0) end = length;
    const bool isListItem = QStringView(text).sliced(start).startsWith(listBullet);
    const QLatin1String tag(isListItem ? "LI" : "P");
    const TextAlign align = start < length ? looks[start].format.align : base.align;
    markup += u'<' + tag + attributeText("ALIGN", enumText(align).toUpper()) + u'>';
    // The bullet itself is skipped, as the LI tag stands for it.
    for (int from = start + (isListItem ? int(listBullet.size()) : 0), to = from; from < end; from = to) {
      while (to < end && looks[to] == looks[from]) ++to;
      markup += withLook(text.mid(from, to - from), looks[from], base);
    }
    markup += QStringLiteral("</%1>").arg(tag);
  }
  return markup;
}

}  // namespace sarvik
