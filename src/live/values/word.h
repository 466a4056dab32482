#pragma once

#include "core/object.h"

// A member like that of KV_MEMBER for a text out of a small vocabulary.
#define LIVE_WORD(name, setName, ...)                                        \
 public:                                                                     \
  const QString& name() const {                                              \
    return name##_;                                                          \
  }                                                                          \
  void setName(const QString& value) {                                       \
    assign(name##_, ::sarvik::Word(value), ::sarvik::operator""_n<#name>()); \
  }                                                                          \
                                                                             \
 private:                                                                    \
  ::sarvik::Word name##_ = ::sarvik::Word(QString(__VA_ARGS__));

namespace sarvik {

// A text that thousands of objects have in common, such as a unit or the name of a host. It is held once, for
// as long as the process lives, and costs each of them a pointer. Null and "" are two words.
class Word {
 public:
  explicit Word(const QString& text = {}) : text_(find(text)) {}
  operator const QString&() const { return *text_; }
  bool isNull() const { return text_->isNull(); }
  bool isEmpty() const { return text_->isEmpty(); }
  friend bool operator==(Word a, Word b) { return a.text_ == b.text_; }

 private:
  static const QString* find(const QString& text) {
    static const QString none, empty = QStringLiteral("");
    if (text.isNull()) return &none;
    return text.isEmpty() ? &empty : &Name(text).text();
  }
  const QString* text_;
};

}  // namespace sarvik
