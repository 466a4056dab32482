#pragma once

#include "px/brushes/image_layout.h"
#include "toolkit/images/image_data.h"

namespace sarvik {

// Of a picture, a built-in one's name, a node, or a class that makes a node; none of anything else.
Ref<ImageData> rasterize(const Value& source);

// The picture as it lies in an area of that size, which is at least a pixel; transparent around it.
QImage layOut(const ImageData& picture, const ImageLayout& layout, QSizeF area);

}  // namespace sarvik
