#pragma once

#include <functional>

#include "core/object.h"

namespace sarvik {

// How users see the objects that actions, bindings and the editor are about: by the widget or container that
// they belong to. "" for none.
QString getTargetName(Object* object);
// The fallback is its name, when it has no label.
QString getTargetLabel(Object* object, bool nameFallback = false);
// The member's name; the property's own name for the value of a dynamic property or of one of a hosted
// widget.
QString getFieldName(const Object* object, const QString& field);
// Of the component that a node of the editor's model stands for.
QString createLabel(const Object& modelNode);

// Shows an object to the editor's user: turns the pages in front of it, selects its dock panel by the given
// function, then its container on the canvas. Nothing while nobody is editing.
void selectTarget(Object* object, const std::function<void(Object& panel)>& selectPanel);

}  // namespace sarvik
