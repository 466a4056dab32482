#pragma once

#include <memory>
#include <unordered_map>

#include "core/record.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

class Component;
class StyleDeclaration;

// Named values that are looked up, inherited and changed at run time. A style is unset (undefined), an
// explicit none (null), which hides lower layers, or a value. Any name is accepted.
class IStyleClient {
 public:
  static const ClassInfo& staticClass();
  virtual ~IStyleClient() = default;

  virtual Value getStyle(Name name) const = 0;
  virtual void setStyle(Name name, const Value& value) = 0;  // undefined clears
  virtual void clearStyle(Name name) = 0;
  // A text, a declaration, or another client whose styles are taken over.
  virtual Value styleName() const = 0;
  virtual void setStyleName(const Value& name) = 0;
  // What the document says of it, in place of an earlier layer; weaker than what is set on it later.
  virtual void setDocumentStyles(Ref<StyleDeclaration> styles);

  // Typed reading: "#222222" and colour names, "0.75", "false" convert.
  uint32_t color(Name name, uint32_t otherwise = 0) const;
  double number(Name name, double otherwise = 0) const;
  bool flag(Name name, bool otherwise = false) const;
  QString text(Name name, const QString& otherwise = {}) const;
  // The items of a list. A document may write it as a text, "[#FFFFFF, #EEEEEE]"; a single value is a list of
  // one.
  std::vector<Value> list(Name name) const;
  std::vector<uint32_t> colors(Name name) const;
  std::vector<double> numbers(Name name) const;
  Ref<IFill> fill(Name name) const;  // a bare colour is a solid fill
  Ref<IStroke> stroke(Name name) const;
};

uint32_t toColorNumber(const Value& value, uint32_t otherwise = 0);

// A set of styles with an identity: a class's entry in the sheet, a named one (".name"), a document's, an
// object's own. Whoever uses it is told of changes.
class StyleDeclaration : public Object {
  KV_OBJECT(StyleDeclaration)

 public:
  const Value* find(Name name) const { return values_.find(name); }  // none when unset
  const MemberMap& values() const { return values_; }
  void setStyle(Name name, const Value& value);  // undefined clears; always announces a value
  void clearStyle(Name name);
  Value getStyle(Name name) const;

  bool hasMember(Name name) const override { return find(name); }
  Value get(Name name) const override;
  bool set(Name name, const Value& value) override;
  std::vector<Name> keys() const override;

  // Each change sends "styleChanged", a PropertyChangeEvent with the name.

 private:
  void tell(Name name, const Value& old, const Value& value);

  MemberMap values_;
};

// The application's sheet: by short class name, qualified name, or ".name".
class StyleSheet {
 public:
  static StyleSheet& instance();

  StyleDeclaration* find(const QString& selector) const;
  StyleDeclaration& declaration(const QString& selector);  // made when missing
  void set(const QString& selector, Ref<StyleDeclaration> declaration, bool restyle = true);
  StyleDeclaration& global() { return *global_; }

  // What a class and its bases say: for each, nearest first, the sheet's entry and under it the class
  // defaults. Stands until the version changes.
  using TypeStyles = std::unordered_map<Name, Value>;
  const TypeStyles& stylesOf(const ClassInfo& type) const;
  // Whether children take over the value of their parent.
  static bool inherits(Name name);

  uint64_t version() const { return version_; }  // another number after each change: caches compare it
  void restyle();                                // everything on the display reads its styles again

 private:
  StyleSheet();
  void adopt(const QString& selector, Ref<StyleDeclaration> declaration);
  void changed();

  QHash<QString, Ref<StyleDeclaration>> declarations_;
  StyleDeclaration* global_ = nullptr;
  mutable std::unordered_map<const ClassInfo*, TypeStyles> types_;
  uint64_t version_ = 1;
};

// The chain of one styled object, strongest first: its own values, its document's, its class's given
// defaults, its styleName, its type, its style parent for inheriting styles, the global declaration.
// Components hold one; so do grid columns.
class StyleChain {
 public:
  explicit StyleChain(const Object* client) : client_(client) {}

  Value get(Name name, const IStyleClient* parent) const;  // undefined when no layer has it
  bool isOwn(Name name) const { return own_ && own_->find(name); }
  const Value* given(Name name) const;  // its own value, else its document's: what saving keeps

  // Returns whether anything was there to change.
  bool set(Name name, const Value& value);
  bool clear(Name name);
  // What the class gives this instance: weaker than the document.
  void setDefault(Name name, const Value& value);
  void setDocumentStyles(Ref<StyleDeclaration> styles) { document_ = std::move(styles); }

  Value styleName() const;
  void setStyleName(const Value& name);
  StyleDeclaration* own() const { return own_; }
  void setOwn(Ref<StyleDeclaration> own) { own_ = std::move(own); }

 private:
  const StyleSheet::TypeStyles& typeStyles() const;

  const Object* client_;
  // Whose styles are kept; another one while the client is being made.
  mutable const ClassInfo* type_ = nullptr;
  mutable const StyleSheet::TypeStyles* typeStyles_ = nullptr;
  mutable uint64_t typeVersion_ = 0;
  Ref<StyleDeclaration> own_;
  Ref<StyleDeclaration> document_;
  Ref<StyleDeclaration> defaults_;
  Value styleName_;
  // A component in place of the name is mostly the parent: it is not kept alive.
  WeakRef<Component> host_;
};

}  // namespace sarvik
