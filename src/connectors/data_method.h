#pragma once

#include <QStringList>

namespace sarvik {

// One question to a data script or a station: <Method name="GetValue"><path>/AHU1/SupplyTemp</path></Method>
class DataMethod {
 public:
  explicit DataMethod(const char* name);

  DataMethod& add(const char* element, const QString& text);
  DataMethod& addList(const char* element, const char* itemElement, const QStringList& texts);
  DataMethod& addMarkup(const QString& markup);

  QByteArray markup(const QByteArray& uid = {}) const;  // stations tell their answers apart by identifiers
  bool isCommand() const;                               // it changes something
  static bool isQuick(const QByteArray& markup);        // it is about one point as it is now

  // What a command changes; null when its description tells. Those to one point are carried out in the order
  // in which they were given.
  void setSubject(const QString& subject) { subject_ = subject; }
  const QString& subject() const { return subject_; }

  // It may be what made an earlier request fail, so it does not travel with others.
  void setAlone(bool alone) { isAlone_ = alone; }
  bool isAlone() const { return isAlone_; }

 private:
  const QByteArray name_;
  QByteArray content_;
  QString subject_;
  bool isAlone_ = false;
};

}  // namespace sarvik
