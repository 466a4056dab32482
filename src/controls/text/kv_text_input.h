#pragma once

#include "controls/text/number_mask.h"
#include "toolkit/controls/text/text_input.h"

namespace sarvik {

class IPropertyValue;

// The text input of dashboards. When its text follows a property through a value map, it can write what the
// user types into that property.
class KvTextInput : public TextInput {
  KV_OBJECT(KvTextInput)
  KV_MEMBER_THEN(bool, allowNumberOnly, setAllowNumberOnly, switchMask, false)
  KV_MEMBER(QString, modifyBindingSource, setModifyBindingSource, "null")

 public:
  static inline const QString ON_CHANGE = QStringLiteral("on change");
  static inline const QString ON_ENTER = QStringLiteral("on enter");
  static inline const QString NUMBER_EXP = QStringLiteral(R"([+-]?[0-9]+\.?[0-9]*|[+-]?[0-9]*)");

  KvTextInput();

  // What comes back of its own writing "on change" waits until the focus has left.
  void setText(const QString& text) override;

 protected:
  double lineOffset(double freeHeight) const override;

 private:
  void switchMask();
  IPropertyValue* boundProperty() const;
  void writeBack();
  bool isEcho(const QString& text) const;
  void focusLeft();

  Ref<NumberMask> mask_;
  std::optional<Value> written_;  // what the property held after the last writing
  std::optional<QString> echo_;
  bool isWriting_ = false;
};

}  // namespace sarvik
