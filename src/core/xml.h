#pragma once

#include "core/object.h"

namespace sarvik {

// One node of an XML document: an element, a text or a CDATA section. Nodes have identity and may stand in
// one place only; an added node leaves its old parent. Scripts and data grids read attributes as "@label" and
// child elements by name.
class Xml : public Object {
  KV_OBJECT(Xml)

 public:
  enum class Type : uint8_t { Element, Text, CData, Raw };  // Raw: markup that is written as it stands

  struct Attribute {
    QString prefix;
    QString name;  // local
    QString uri;   // its namespace, "" without one
    QString value;
  };
  struct Namespace {
    QString prefix;  // "" for the default one
    QString uri;
  };

  Xml() = default;
  explicit Xml(const QString& name, const QString& uri = "", const QString& prefix = "");
  ~Xml() override;
  static Ref<Xml> text(const QString& text);
  static Ref<Xml> cdata(const QString& text);
  static Ref<Xml> raw(const QString& markup);

  // The root element, or an Error that tells line and reason. No document types and no outside entities;
  // depth and size are bounded.
  static Ref<Xml> parse(const QString& markup);
  static Ref<Xml> parse(const QByteArray& bytes);   // in the encoding that it declares, UTF-8 by default
  static Ref<Xml> tryParse(const QString& markup);  // none when it is not well-formed
  // For long markup: each call of the function reads a little further, and the last one returns the tree.
  static std::function<Ref<Xml>()> parseInSteps(const QString& markup);

  Type type() const { return type_; }
  bool isElement() const { return type_ == Type::Element; }
  const QString& name() const { return name_; }  // local
  const QString& prefix() const { return prefix_; }
  const QString& uri() const { return uri_; }
  void setName(const QString& name) { name_ = name; }
  void setNamespace(const QString& prefix, const QString& uri);
  Xml* parent() const { return parent_; }
  int line() const { return line_; }  // where its start tag ended in the text read; 0 when made by code

  // Attributes, in written order. A missing one reads as a null text.
  const std::vector<Attribute>& attributes() const { return attributes_; }
  QString attribute(const QString& name, const QString& uri = "") const;
  bool hasAttribute(const QString& name, const QString& uri = "") const {
    return !attribute(name, uri).isNull();
  }
  Xml& setAttribute(const QString& name, const QString& value);  // where it stood, else at the end
  Xml& setAttribute(const Attribute& attribute);
  void removeAttribute(const QString& name, const QString& uri = "");
  const std::vector<Namespace>& namespaces() const { return namespaces_; }  // declared on this element
  void declareNamespace(const QString& prefix, const QString& uri);
  QString namespaceFor(const QString& prefix) const;  // in force here; null when not declared

  // Children: all nodes, or elements by name. An empty uri takes any namespace.
  const std::vector<Ref<Xml>>& nodes() const { return nodes_; }
  std::vector<Xml*> elements(const QString& name = {}, const QString& uri = {}) const;
  Xml* first(const QString& name = {}, const QString& uri = {}) const;
  std::vector<Xml*> descendants(const QString& name, const QString& uri = {}) const;  // in document order
  QString content() const;                       // the text of this node and everything below
  QString childText(const QString& name) const;  // content of the first such child; null without one

  Xml* add(Ref<Xml> node);                                 // at the end; returns the node
  Xml* add(const QString& name);                           // in the default namespace that is in force here
  Xml* addText(const QString& name, const QString& text);  // <name>text</name>
  void insert(int position, Ref<Xml> node);
  void remove(Xml* node);
  void clear();
  void setText(const QString& text);  // in place of all children
  Ref<Xml> copy() const;              // deep, without parent

  // Deterministic; reading what was written gives the same tree. CDATA is split at "]]>".
  QString toMarkup(bool indented = false) const;

  bool hasMember(Name name) const override;
  Value get(Name name) const override;
  bool set(Name name, const Value& value) override;
  QString toText() const override { return content(); }

 private:
  class Reader;

  static Ref<Xml> leaf(Type type, const QString& text);
  Ref<Xml> shallowCopy() const;
  Attribute* find(const QString& name, const QString& uri);

  Type type_ = Type::Element;
  int line_ = 0;
  QString name_;
  QString prefix_;
  QString uri_;
  QString text_;
  Xml* parent_ = nullptr;
  std::vector<Attribute> attributes_;
  std::vector<Namespace> namespaces_;
  std::vector<Ref<Xml>> nodes_;
};

}  // namespace sarvik
