/*
 * Estimates the length of a drawing by building a flat list of elements, linked by index as tags
 * open and close, and summing it from the root. Each `use` adds the whole size of what it names:
 * 100 of its own and two uses of a 300 element make 700.
 */
#include "toolkit/images/svg_size.h"

#include <cmath>

namespace sarvik {

void SvgSize::open(QStringView name, const QXmlStreamAttributes& attributes) {
  const size_t index = elements_.size();
  if (!open_.empty()) elements_[open_.back()].children.push_back(index);
  open_.push_back(index);
  Element& element = elements_.emplace_back();
  for (const QXmlStreamAttribute& attribute : attributes) {
    const QStringView key = attribute.qualifiedName(), value = attribute.value();
    element.own += value.size();
    if (key == u"id" || key == u"xml:id") named_.insert(value.toString(), index);
    if (name.endsWith(u"use") && key.endsWith(u"href")) element.used += value.trimmed().mid(1).toString();
  }
}

double SvgSize::sizeOf(size_t index, int depth) {
  constexpr int deepest = 400;
  Element& element = elements_[index];
  if (element.whole > 0) return element.whole;
  element.whole = INFINITY;  // for whatever leads back here
  if (depth > deepest) return element.whole;
  double sum = element.own;
  for (const size_t child : element.children)
    if (sum <= most_) sum += sizeOf(child, depth + 1);
  // An id may occur more than once.
  for (const QString& id : element.used)
    for (auto [used, end] = named_.equal_range(id); used != end && sum <= most_; ++used)
      sum += sizeOf(*used, depth + 1);
  // The sum may have stopped early, but only above the limit, so the answer to whether it is too
  // long stays right.
  return element.whole = sum;
}

}  // namespace sarvik
