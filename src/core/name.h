#pragma once

#include <QString>
#include <algorithm>
#include <functional>

namespace sarvik {

// An interned text. Members, styles and event types are named by these, so that a lookup compares pointers.
// A name lives as long as the process.
class Name {
 public:
  Name() = default;  // the empty name
  Name(const char* text) : Name(QString::fromUtf8(text)) {}
  Name(const QString& text);
  // The same for texts from outside, which must not fill the memory: the empty name when nobody has used it
  // yet.
  static Name known(const QString& text);

  const QString& text() const;
  bool isEmpty() const { return !entry_; }
  explicit operator bool() const { return entry_; }

  friend bool operator==(Name a, Name b) { return a.entry_ == b.entry_; }
  friend size_t qHash(Name name, size_t seed = 0) {
    return (reinterpret_cast<size_t>(name.entry_) >> 4) ^ seed;
  }

 private:
  struct Table;
  static Table& table();

  const QString* entry_ = nullptr;
};

namespace detail {
template <size_t N>
struct Literal {
  consteval Literal(const char (&text)[N]) { std::copy_n(text, N, characters); }
  char characters[N];
};
}  // namespace detail

// "width"_n: looked up once, at the first use.
template <detail::Literal text>
inline Name operator""_n() {
  static const Name name(text.characters);
  return name;
}

}  // namespace sarvik

template <>
struct std::hash<sarvik::Name> {
  size_t operator()(sarvik::Name name) const { return qHash(name); }
};
