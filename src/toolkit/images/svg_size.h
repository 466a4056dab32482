#pragma once

#include <QMultiHash>
#include <QXmlStreamAttributes>
#include <vector>

namespace sarvik {

// How long a drawing would be with every `use` written out. Elements that use one another multiply.
class SvgSize {
 public:
  explicit SvgSize(double most) : most_(most) {}  // characters

  void open(QStringView name, const QXmlStreamAttributes& attributes);
  void addText(qsizetype length) { elements_[open_.back()].own += length; }
  void close() { open_.pop_back(); }

  bool isTooLong() { return !elements_.empty() && sizeOf(0, 0) > most_; }  // a ring is

 private:
  struct Element {
    double own = 100;  // an empty one costs about as much as so many characters of a path
    double whole = 0;  // once it is known
    QStringList used;
    std::vector<size_t> children;
  };

  double sizeOf(size_t index, int depth);

  double most_;
  std::vector<Element> elements_;
  std::vector<size_t> open_;
  QMultiHash<QString, size_t> named_;
};

}  // namespace sarvik
