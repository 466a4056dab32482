/*
 * Builds the XML element of one method as bytes. Elements are escaped and appended to the content
 * in the order of the calls; markup() then wraps them in the tag and leaves the content as it is,
 * so it can be called again with another uid.
 */
#include "connectors/data_method.h"

#include "core/xml.h"

namespace sarvik {

// Each poll writes thousands of ords, which have nothing to escape.
static QByteArray escapedText(const QString& text) {
  const auto isPlain = [](char16_t c) {
    return c >= u' ' && c <= u'~' && c != u'&' && c != u'<' && c != u'>';
  };
  // One line break or accented letter is enough to send the whole text through Xml instead.
  const bool isAllPlain = std::all_of(text.utf16(), text.utf16() + text.size(), isPlain);
  return isAllPlain ? text.toLatin1() : Xml::text(text)->toMarkup().toUtf8();
}

DataMethod::DataMethod(const char* name) : name_(name) {
  constexpr int usualSize = 256;
  content_.reserve(usualSize);
}

DataMethod& DataMethod::add(const char* element, const QString& text) {
  content_.append('<').append(element).append('>').append(escapedText(text));
  content_.append("</").append(element).append('>');
  return *this;
}

DataMethod& DataMethod::addList(const char* element, const char* itemElement, const QStringList& texts) {
  content_.append('<').append(element).append('>');
  for (const QString& text : texts) add(itemElement, text);
  content_.append("</").append(element).append('>');
  return *this;
}

// Goes in without escaping, so it has to be well-formed already.
DataMethod& DataMethod::addMarkup(const QString& markup) {
  content_ += markup.toUtf8();
  return *this;
}

QByteArray DataMethod::markup(const QByteArray& uid) const {
  // The fixed pieces take at most 14 + 7 + 2 + 9 = 32 bytes.
  constexpr int roomForTags = 32;
  QByteArray markup;
  markup.reserve(name_.size() + uid.size() + content_.size() + roomForTags);
  markup.append("<Method name=\"").append(name_);
  if (!uid.isEmpty()) markup.append("\" uid=\"").append(uid);
  return markup.append("\">").append(content_).append("</Method>");
}

bool DataMethod::isCommand() const {
  return name_ == "Invoke" || name_ == "PutUser" || name_ == "RemoveUser";
}

bool DataMethod::isQuick(const QByteArray& markup) {
  // The closing quote is compared too, so a longer name that begins with one of these does not
  // count.
  return std::ranges::any_of(
      std::array{"GetValue", "GetNode", "getValue", "getDataDefinition"},
      [&](const char* name) { return markup.startsWith(QByteArray("<Method name=\"") + name + '"'); });
}

}  // namespace sarvik
