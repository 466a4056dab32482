#pragma once

#include "toolkit/component.h"
#include "toolkit/text/text_editor.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// What a user types into: a text field in a frame. "textInput" can be refused; "change" follows each edit by
// the user and never a write by code; "enter" is the Enter key.
class TextControl : public Component {
  KV_OBJECT(TextControl)

 public:
  TextControl();

  virtual QString text() const { return textField_->text(); }
  virtual void setText(const QString& text);
  bool editable() const { return editable_; }
  void setEditable(bool editable);
  void setEnabled(bool enabled) override;
  int maxChars() const { return editor().maxChars(); }  // 0: no limit
  void setMaxChars(int count);
  const QString& restrict() const { return editor().restrict(); }  // the characters that may be typed
  void setRestrict(const QString& characters);
  const QString& prompt() const;  // shown while there is no text
  void setPrompt(const QString& prompt);

  int selectionBegin() const { return textField_->selectionBegin(); }
  int selectionEnd() const { return textField_->selectionEnd(); }
  void setSelection(int begin, int end) { textField_->setSelection(begin, end); }
  void selectAll() { setSelection(0, textField_->length()); }

  TextField& textField() const { return *textField_; }
  TextField* editedField() const override { return textField_; }
  double baselinePosition() const override;

 protected:
  void createChildren() override;
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;
  virtual void textFieldCreated() {}                   // once, before the first layout
  virtual void updateColors();                         // of text, selection and selected text
  virtual void textChanged();                          // by whomever
  virtual Edges insets() const;                        // border and paddings
  virtual double lineOffset(double freeHeight) const;  // of a single line: in the middle
  QSizeF textInsets() const;                           // from text to own size, both sides together

 private:
  TextEditor& editor() const { return textField_->editor(); }
  void fieldChanged(PropertyChangeEvent& event);

  Ref<TextField> textField_;
  Ref<TextField> prompt_;
  QString announced_ = QStringLiteral("");
  bool editable_ = true;
  bool formatIsStale_ = true;
};

}  // namespace sarvik
