#pragma once

#include <vector>

#include "core/object.h"

// A member like that of KV_MEMBER for a text which few objects of the class have. It lives in a SparseTexts
// named `texts_`; without one it reads as null.
#define LIVE_TEXT(name, setName)                                   \
 public:                                                           \
  const QString& name() const {                                    \
    return texts_.find(::sarvik::operator""_n<#name>());           \
  }                                                                \
  void setName(const QString& value) {                             \
    const ::sarvik::Name member = ::sarvik::operator""_n<#name>(); \
    const QString old = texts_.find(member);                       \
    if (::sarvik::same(old, value)) return;                        \
    texts_.set(member, value);                                     \
    announce(member, old, value);                                  \
  }                                                                \
                                                                   \
 private:

namespace sarvik {

// Texts by name for classes that exist by the ten thousand: an object pays for those that differ from what is
// usual, which is null unless the owner says otherwise each time.
class SparseTexts {
 public:
  SparseTexts() = default;
  SparseTexts(const SparseTexts& other) { *this = other; }
  SparseTexts& operator=(const SparseTexts& other) {
    entries_ = other.entries_ ? std::make_unique<Entries>(*other.entries_) : nullptr;
    return *this;
  }

  const QString& find(Name name, const QString& usual = none()) const {
    if (entries_)
      for (const auto& [key, text] : *entries_)
        if (key == name) return text;
    return usual;
  }
  void set(Name name, const QString& text, const QString& usual = none()) {
    const bool isUsual = same(text, usual);
    if (!entries_ && isUsual) return;
    if (!entries_) entries_ = std::make_unique<Entries>();
    std::erase_if(*entries_, [name](const auto& entry) { return entry.first == name; });
    if (!isUsual) entries_->emplace_back(name, text);
  }

 private:
  using Entries = std::vector<std::pair<Name, QString>>;
  static const QString& none() {
    static const QString text;
    return text;
  }

  std::unique_ptr<Entries> entries_;
};

}  // namespace sarvik
