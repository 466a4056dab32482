#include "px/attributes/font_setter.h"

#include <QLoggingCategory>

#include "core/numbers.h"
#include "toolkit/text/fonts.h"

namespace sarvik {

// Graphics name the fonts of the machines that they were drawn on: that one is missing here is no trouble.
Q_LOGGING_CATEGORY(fontOutput, "sarvik.fonts", QtWarningMsg)

// Arial is always there: the toolkit has a face of its widths.
static QString availableFamily(const QString& name) {
  static const QStringList families = fontFamilies()
                                      << QStringLiteral("Arial") << QStringLiteral("ArialEmbedded");
  if (families.contains(name)) return name;
  qCDebug(fontOutput).noquote() << "Unknown font:" << name;
  return QStringLiteral("ArialEmbedded");
}

Ref<Record> FontSetter::decodeFromString(const QString& text) {
  auto font = Record::of(
      {{"leading", 0}, {"fontWeight", "normal"}, {"fontStyle", "normal"}, {"textDecoration", "none"}});
  QStringList tokens = text.split(u' ');
  while (!tokens.isEmpty()) {
    const QString token = tokens.takeFirst();
    if (token == u"bold") {
      font->set("fontWeight"_n, token);
    } else if (token == u"italic") {
      font->set("fontStyle"_n, token);
    } else if (token == u"underline") {
      font->set("textDecoration"_n, token);
    } else if (!token.isEmpty() && !token.startsWith(u"pt")) {
      font->set("fontSize"_n, parseFloat(token));
      font->set("fontFamily"_n, availableFamily(tokens.join(u' ')));
      break;
    }
  }
  return font;
}

void FontSetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name,
                                             const QString& text) const {
  const Ref<Record> font = decodeFromString(text);
  for (const auto& [style, value] : font->members()) descriptor.styleDescriptors[style] = value;
}

void FontPropertySetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                                     const QString& text) const {
  FontSetter::setPxAttributeForDescriptor(descriptor, attribute, {});
  descriptor.propertyDescriptors[attribute] = decodeFromString(text);
}

}  // namespace sarvik
