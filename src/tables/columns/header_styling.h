#pragma once

#include <bitset>

#include "core/class_builder.h"
#include "core/stored_as.h"
#include "core/stored_unless.h"
#include "runtime/objects/member_features.h"
#include "toolkit/grid/data_grid.h"

namespace sarvik {

// A declaration that tells its changes to the children of its owner, and to nobody else.
class SarvikCSSStyleDeclaration : public StyleDeclaration {
  KV_OBJECT(SarvikCSSStyleDeclaration)

 public:
  SarvikCSSStyleDeclaration();

  Component* owner() const { return owner_; }
  void setOwner(Component* owner) { owner_ = owner; }

 private:
  void styleChanged(PropertyChangeEvent& event);

  WeakRef<Component> owner_;
};

// What a table widget says of its grid's header: eight text styles, each as a property, and whether it has
// the usual ground. The first commit gives those that were not set the value that the header has then.
class HeaderStyling {
 public:
  struct Entry {
    const char* property;
    const char* style;
    bool isNumber;
  };
  static constexpr std::array<Entry, 8> entries{{{"kvheaderFontFamily", "fontFamily", false},
                                                 {"kvheaderFontStyle", "fontStyle", false},
                                                 {"kvheaderFontWeight", "fontWeight", false},
                                                 {"kvheaderFontSize", "fontSize", true},
                                                 {"kvheaderTextDecoration", "textDecoration", false},
                                                 {"kvheaderLetterSpacing", "letterSpacing", true},
                                                 {"kvheaderTextAlign", "textAlign", false},
                                                 {"kvheaderColor", "color", true}}};

  virtual ~HeaderStyling() = default;

  static Value getHeaderRendererFactory();

  const Value& headerStyle(size_t entry) const { return values_[entry]; }
  void setHeaderStyle(size_t entry, const Value& value);
  bool useDefaultHeaderSkin() const { return useDefaultHeaderSkin_; }
  void setUseDefaultHeaderSkin(bool use);
  bool hasHeaderDeclaration() const { return declaration_; }

 protected:
  void commitHeaderStyling(const Component& widget, DataGrid& grid);
  virtual void headerStylingChanged(Name property, const Value& old, const Value& value) = 0;

 private:
  void takeUnsetStyles(const Component& widget);

  std::array<Value, entries.size()> values_;
  std::bitset<entries.size()> wasSet_;  // since the last commit
  Ref<SarvikCSSStyleDeclaration> declaration_;
  bool useDefaultHeaderSkin_ = true;
  bool skinChanged_ = true;
};

// Its class calls commitHeaderStyling() in its commit, and includes addHeaderStyling in its registration.
template <class Base>
class WithHeaderStyling : public Base, public HeaderStyling {
 private:
  void headerStylingChanged(Name property, const Value& old, const Value& value) override {
    this->invalidateProperties();
    if (!same(old, value)) this->announce(property, old, value);
  }
};

inline constexpr auto addHeaderStyling = []<class Class, class Base>(ClassBuilder<Class, Base>& table) {
  table.property("useDefaultHeaderSkin", &HeaderStyling::useDefaultHeaderSkin,
                 &HeaderStyling::setUseDefaultHeaderSkin);
  for (size_t entry = 0; entry < HeaderStyling::entries.size(); ++entry) {
    const char* name = HeaderStyling::entries[entry].property;
    const auto write = [entry](Class& self, const Value& value) { self.setHeaderStyle(entry, value); };
    if (HeaderStyling::entries[entry].isNumber)
      table
          .property(
              name, [entry](const Class& self) { return self.headerStyle(entry).toUInt(); }, write)
          .with(StoredAs{[entry](const Object& self) {
            return static_cast<const Class&>(self).headerStyle(entry);  // 0 is not the same as none
          }});
    else
      table.property(
          name, [entry](const Class& self) { return fromValue<QString>(self.headerStyle(entry)); }, write);
  }
  table.feature(
      describeMember("headerBackgroundSkin", storedUnless<Class>(&HeaderStyling::hasHeaderDeclaration)));
};

}  // namespace sarvik
