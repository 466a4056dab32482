#pragma once

#include <QString>

namespace sarvik {

// One question to a data script: <Method name="GetValue"><path>/AHU1/SupplyTemp</path></Method>
class DataMethod {
 public:
  explicit DataMethod(const char* name);

  DataMethod& add(const char* element, const QString& text);
  DataMethod& addMarkup(const QString& markup);

  QByteArray markup() const { return markup_ + "</Method>"; }
  bool isCommand() const;  // it changes something

 private:
  const QByteArray name_;
  QByteArray markup_;
};

}  // namespace sarvik
