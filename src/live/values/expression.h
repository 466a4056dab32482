#pragma once

#include "core/object.h"

namespace sarvik {

// An expression that the server works out with each poll of a value. Sends "resultChanged".
class SarvikExpression : public Object {
  KV_OBJECT(SarvikExpression)
  KV_MEMBER(QString, expression, setExpression)

 public:
  const QString& result() const { return result_; }
  void setResult(const QString& result);

 private:
  QString result_ = "";
};

}  // namespace sarvik
