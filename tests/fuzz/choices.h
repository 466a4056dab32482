#pragma once

#include <QByteArray>
#include <iterator>

namespace sarvik::fuzz {

// Decisions read from the fuzzer's bytes. When they are used up, every decision is the first one.
class Choices {
 public:
  explicit Choices(const QByteArray& bytes) : bytes_(bytes) {}

  size_t below(size_t count) {
    const size_t first = next();
    return (count > 256 ? first | next() << 8 : first) % count;
  }
  bool oneIn(size_t count) { return below(count) == count - 1; }
  template <class List>
  const auto& among(const List& list) {
    return list[below(std::size(list))];
  }
  bool isUsedUp() const { return at_ >= bytes_.size(); }

 private:
  size_t next() { return isUsedUp() ? 0 : uint8_t(bytes_[at_++]); }

  QByteArray bytes_;
  qsizetype at_ = 0;
};

}  // namespace sarvik::fuzz
