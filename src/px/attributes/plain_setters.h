#pragma once

#include "px/attributes/base_visual_setter.h"

namespace sarvik {

// True for exactly "true".
class BooleanPropertySetter : public BaseVisualSetter {
 public:
  void setPxAttributeForComponent(Object& component, Name attribute, const Value& value) const override;
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

// The text as it is, into the property of the attribute's name unless another is named.
class SimplePropertySetter : public BaseVisualSetter {
 public:
  explicit SimplePropertySetter(Name target = {}) : target_(target) {}
  void setPxAttributeForComponent(Object& component, Name attribute, const Value& value) const override;
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;

 private:
  Name target_;
};

// "x,y,width,height", each a number, a percentage or "pref".
class LayoutSetter : public BaseVisualSetter {
 public:
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

// "width,height", as a Rectangle.
class ViewSizeSetter : public BaseVisualSetter {
 public:
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

// "top right bottom left", as the edges of a Rectangle.
class MarginSetter : public BaseVisualSetter {
 public:
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

// "hpolicy" and "vpolicy".
class ScrollPolicySetter : public BaseVisualSetter {
 public:
  void setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                   const QString& text) const override;
};

}  // namespace sarvik
