/*
 * Registers a tag and fills it from the child elements of a server's element that bear the names
 * of its properties. The constructor initialises the members directly, without going through the
 * setters.
 */
#include "live/sarvik_tag.h"

#include "core/class_info.h"
#include "live/element_texts.h"

namespace sarvik {

KV_REGISTER(SarvikTag, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikTag")
    .property("name", &SarvikTag::name, &SarvikTag::setName)
    .property("description", &SarvikTag::description, &SarvikTag::setDescription)
    .property("icon", &SarvikTag::icon, &SarvikTag::setIcon);

SarvikTag::SarvikTag(const Xml& element)
    : name_(childText(element, "name")),
      description_(childText(element, "description")),
      icon_(childText(element, "icon")) {}

}  // namespace sarvik
