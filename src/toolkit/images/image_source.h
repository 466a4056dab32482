#pragma once

#include "toolkit/images/image_data.h"
#include "toolkit/node.h"

namespace sarvik {

// What styles, icons and `source` accept as a picture: the name of a built-in one, an address, a picture in
// memory, a node, or a class or factory that makes one.

// The node that shows it; none when the source names nothing.
Ref<Node> makeImageNode(const Value& source);
// Reports a source that is a node which the host cannot hold, such as the host itself.
bool refusesImageSource(const Component& host, const Value& source);

// Pictures that the program brings along. The bytes are decoded at first use; an entry is made
// before main():
//
//   static const bool entered = addBuiltInImage("warning", R"(<svg ...>)");
bool addBuiltInImage(const QString& name, const QByteArray& bytes);
Ref<ImageData> builtInImage(const QString& name);  // none of that name

}  // namespace sarvik
