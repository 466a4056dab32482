/*
 * Builds a tag from an element's name, description and icon children; texts are trimmed, and a
 * missing child gives "".
 */
#include "live/definitions/tag.h"

#include "core/class_info.h"
#include "live/definitions/element_texts.h"

namespace sarvik {

KV_REGISTER(SarvikTag, Object, "com.tolvane.sarvik.datatypes").element("datatypes", "SarvikTag");

SarvikTag::SarvikTag(const Xml& element)
    : name_(childText(element, "name")),
      description_(childText(element, "description")),
      icon_(childText(element, "icon")) {}

}  // namespace sarvik
