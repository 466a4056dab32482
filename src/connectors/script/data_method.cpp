/*
 * Builds the XML of one method by appending to an opening tag written at the start; the closing
 * tag is added only on reading.
 */
#include "connectors/script/data_method.h"

#include "core/xml.h"

namespace sarvik {

DataMethod::DataMethod(const char* name) : name_(name), markup_("<Method name=\"" + name_ + "\">") {}

DataMethod& DataMethod::add(const char* element, const QString& text) {
  const QByteArray name(element);
  markup_ += '<' + name + '>' + Xml::text(text)->toMarkup().toUtf8() + "</" + name + '>';
  return *this;
}

// Not escaped, so it has to be well-formed already.
DataMethod& DataMethod::addMarkup(const QString& markup) {
  markup_ += markup.toUtf8();
  return *this;
}

bool DataMethod::isCommand() const {
  return name_ == "Invoke" || name_ == "PutUser" || name_ == "RemoveUser";
}

}  // namespace sarvik
