#pragma once

#include "core/xml.h"

namespace sarvik {

// An element of a document that is only read. Names and texts stay where they came, so that an answer of some
// hundred thousand elements takes a tenth of the time that Xml takes. What is missing is no element; it has
// no children and reads as "".
class XmlView {
 public:
  XmlView() = default;
  static XmlView parse(const QByteArray& bytes);  // the root; none when the document is not well-formed

  explicit operator bool() const { return bool(page_); }
  QString name() const;  // local
  QString text() const;  // of the element and all below it, without blanks around
  QString attribute(QByteArrayView name) const;

  XmlView child(QByteArrayView name, int index = 0) const;  // by its place among those of the name
  std::vector<XmlView> children() const;
  XmlView find(QByteArrayView name) const;  // the first one below, at any depth
  std::vector<XmlView> findAll(QByteArrayView name) const;

  XmlView copy() const;  // without the document around it, for those who keep it
  Ref<Xml> toXml() const;

 private:
  class Page;
  struct Element;

  XmlView(std::shared_ptr<const Page> page, uint32_t index) : page_(std::move(page)), index_(index) {}
  const Element& element() const;
  bool isNamed(QByteArrayView name) const;
  QByteArray markup() const;

  std::shared_ptr<const Page> page_;
  uint32_t index_ = 0;
};

}  // namespace sarvik
