#include "connectors/data_method.h"

#include "core/xml.h"

namespace sarvik {

DataMethod& DataMethod::add(const char* element, const QString& text) {
  const QByteArray name(element);
  content_ += '<' + name + '>' + Xml::text(text)->toMarkup().toUtf8() + "</" + name + '>';
  return *this;
}

DataMethod& DataMethod::addMarkup(const QString& markup) {
  content_ += markup.toUtf8();
  return *this;
}

QByteArray DataMethod::markup(const QByteArray& uid) const {
  const QByteArray identity = uid.isEmpty() ? uid : "\" uid=\"" + uid;
  return "<Method name=\"" + name_ + identity + "\">" + content_ + "</Method>";
}

bool DataMethod::isCommand() const {
  return name_ == "Invoke" || name_ == "PutUser" || name_ == "RemoveUser";
}

}  // namespace sarvik
