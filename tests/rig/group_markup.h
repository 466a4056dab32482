#pragma once

#include <QString>

#include "rig/documents.h"

// Groups and what they hold, as documents store them.
namespace sarvik::markup {

inline QString panel(const QString& components, const QString& attributes = {}) {
  return "<absoluteLayout:KvAbsoluteLayoutPanel " + attributes + ">" + components +
         "</absoluteLayout:KvAbsoluteLayoutPanel>";
}

// `inside` holds the elements of its members and its content panel.
inline QString group(const QString& attributes, const QString& inside = {}) {
  return "<absoluteLayout:KvScalableAbsoluteLayoutPanel " + attributes + ">" + inside +
         "</absoluteLayout:KvScalableAbsoluteLayoutPanel>";
}

inline QString member(const QString& name, const QString& element) {
  return "<absoluteLayout:" + name + ">" + element + "</absoluteLayout:" + name + ">";
}

inline QString property(const QString& name, const QString& type, const QString& attributes = {},
                        const QString& inside = {}) {
  return QStringLiteral(
             R"(<dynamicProperty:DynamicProperty name="%1" type="%2" displayType="%2" enumeration="" )")
             .arg(name, type) +
         attributes + ">" + inside + "</dynamicProperty:DynamicProperty>";
}

inline QString properties(const QString& items, const QString& name = "dynamicProperties") {
  return member(name,
                "<datatypes:SarvikParentedCollection>" + items + "</datatypes:SarvikParentedCollection>");
}

// An attribute that holds a document of its own: a renderer or a symbol.
inline QString holding(const QString& name, const QString& element) {
  return " " + name + "=\"" + document(element).toHtmlEscaped() + "\" ";
}

}  // namespace sarvik::markup
