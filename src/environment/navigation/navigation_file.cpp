/*
 * Parses the text of a navigation file and finds nodes in it by ord; text with nothing to pick
 * from counts as no file.
 */
#include "environment/navigation/navigation_file.h"

#include "core/xml_walk.h"

namespace sarvik {

Ref<Xml> readNavigationFile(const QString& text) {
  const Ref<Xml> file = text.isEmpty() ? Ref<Xml>() : Xml::tryParse(text);
  if (!file) return {};
  const bool isOneBareNode = file->nodes().size() == 1 && file->nodes()[0]->nodes().empty();
  return isOneBareNode ? Ref<Xml>() : file;
}

const Xml* findNavigationNode(const Xml* file, const std::function<bool(const QString& ord)>& test) {
  const Xml* found = nullptr;
  if (file)
    walk(*file, [&](const Xml& node) {
      // The walk goes on after a hit, so `!found` keeps the first one; the root itself is no
      // entry.
      if (!found && &node != file && node.hasAttribute("ord") && test(node.attribute("ord"))) found = &node;
    });
  return found;
}

}  // namespace sarvik
