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

// Texts by name for classes that exist by the ten thousand: an object pays for those that it was given.
class SparseTexts {
 public:
  const QString& find(Name name) const {
    static const QString none;
    if (entries_)
      for (const auto& [key, text] : *entries_)
        if (key == name) return text;
    return none;
  }
  void set(Name name, const QString& text) {  // null takes it away
    if (!entries_ && text.isNull()) return;
    if (!entries_) entries_ = std::make_unique<Entries>();
    std::erase_if(*entries_, [name](const auto& entry) { return entry.first == name; });
    if (!text.isNull()) entries_->emplace_back(name, text);
  }
  SparseTexts() = default;
  SparseTexts(const SparseTexts& other) { *this = other; }
  SparseTexts& operator=(const SparseTexts& other) {
    entries_ = other.entries_ ? std::make_unique<Entries>(*other.entries_) : nullptr;
    return *this;
  }

 private:
  using Entries = std::vector<std::pair<Name, QString>>;
  std::unique_ptr<Entries> entries_;
};

}  // namespace sarvik
