/*
 * Builds the leaves of a server's tree from XML elements and works out the ord that opens each.
 * The constructor keeps the element's name as the type, which then decides what fields are filled
 * and how the address is put together. Documents and views take their address from the parent, so
 * parentNode has to be set before it is asked for.
 */
#include "live/nodes/document_tree_node.h"

#include "core/class_info.h"
#include "live/definitions/element_texts.h"

namespace sarvik {

KV_REGISTER(SarvikDocumentTreeNode, SarvikTreeNode, "com.tolvane.sarvik.datatypes");

namespace {

// Small pictures are their own icons.
bool isSmallPicture(const QString& ord, const QString& size) {
  const double bytes = Value(size).toNumber();
  // A size of 0 fails, 29999 passes and 30000 fails. The ending is looked for anywhere in the ord,
  // in lower case only.
  return bytes > 0 && bytes < 30'000 &&
         (ord.contains(QLatin1String(".png")) || ord.contains(QLatin1String(".gif")) ||
          ord.contains(QLatin1String(".jpg")));
}

}  // namespace

SarvikDocumentTreeNode::SarvikDocumentTreeNode(const Xml& element) {
  const QString text = textOf(element);
  setType(element.name());
  readOrd(text);
  setNodeIcon(attributeText(element, "icon"));
  if (type() == QLatin1String("file")) {
    setDisplayName(attributeText(element, "name"));
    // Needs the ord from readOrd() and replaces the icon attribute taken above.
    if (isSmallPicture(navOrd(), attributeText(element, "size"))) setNodeIcon(navOrd());
    return;
  }
  setDisplayName(text);
  setFileOrd(attributeText(element, "ord"));
  if (type() != QLatin1String("document")) return;
  setDocName(text);
  if (attributeText(element, "type") == QLatin1String("wendaxsarvik:SarvikView")) setDocType("kvml");
}

QString SarvikDocumentTreeNode::simpleOrd() const {
  const SarvikTreeNode* parent = parentNode();
  if (type() != QLatin1String("document") || !parent) return SarvikTreeNode::simpleOrd();
  // A parent at "slot:/a" and a document "Main" of type "kvml" give "slot:/a|kvml:Main"; a null
  // type is written as "view".
  return QStringLiteral("%1|%2:%3")
      .arg(parent->simpleOrd(), docType().isNull() ? "view" : docType(), docName());
}

QString SarvikDocumentTreeNode::getResourceURI() const {
  const SarvikTreeNode* parent = parentNode();
  if (type() == QLatin1String("file") || type() == QLatin1String("module")) return navOrd();
  if (!parent || (type() != QLatin1String("view") && type() != QLatin1String("document"))) return "";
  if (type() == QLatin1String("view") && navOrd().contains(QLatin1String("webHMI"))) return parent->navOrd();
  const QString kind = fileOrd().endsWith(QLatin1String(".kvml")) ? "|kvml:" : "|view:";
  return parent->navOrd() + kind +
         (docName().isNull() ? displayName() : docName());  // views have only a label
}

}  // namespace sarvik
