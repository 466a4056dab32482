/*
 * Reads entries of the navigation tree from XML and loads what hangs on them on demand.
 * getDataDefinitions() and getDocuments() make a list, start its load and return it at once, while
 * the list's two flags keep a repeated call from asking twice. The answers arrive later in
 * callbacks.
 */
#include "live/nodes/tree_node.h"

#include "core/class_info.h"
#include "live/contracts/api.h"
#include "live/definitions/data_factory.h"
#include "live/definitions/element_texts.h"
#include "live/ords/ord.h"
#include "runtime/texts/string_util.h"

namespace sarvik {

KV_REGISTER(SarvikTreeNode, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikTreeNode")
    .property("simpleOrd", &SarvikTreeNode::simpleOrd)
    .member("parentNode")
    .transient()
    .member("children")
    .transient()
    .member("dataDefinitions")
    .transient()
    .member("sarvikDocuments")
    .transient();

SarvikTreeNode::SarvikTreeNode(const Xml& element) : type_(element.name()) {
  readOrd(childText(element, "nodeId"));
  setNodeIcon(childText(element, "icon"));
  setPathFromParent(childText(element, "pathFromParent"));
  // The path from the parent wins over the name, so it has to be read first.
  setDisplayName(pathFromParent().isEmpty() ? childText(element, "name") : pathFromParent());
  setHasNavChildren(childText(element, "hasChildNodes") == QLatin1String("true"));
}

void SarvikTreeNode::readOrd(const QString& text) {
  // The station is added unless the text already has it: "slot:/a" becomes "station:|slot:/a".
  QString ord = text.contains(QLatin1String("station:|")) ? text : QStringLiteral("station:|") + text;
  // Both spellings of the home folder end up alike: "sarvikHome:/x" and "file:!sarvik/x" each
  // become "station:|sarvikHome:x".
  ord = StringUtil::replaceFirst(ord, u"sarvikHome:/", "sarvikHome:");
  setNavOrd(StringUtil::replaceFirst(ord, u"file:!sarvik/", "sarvikHome:"));
}

QString SarvikTreeNode::simpleOrd() const {
  return navOrd().isEmpty() ? QString() : withoutStation(navOrd());
}

Ref<SarvikDataDefinions> SarvikTreeNode::getDataDefinitions(bool force) {
  // Forcing swaps in a new list with both flags false, so a request goes out even while an earlier
  // one is pending. Holders of the old list keep the old one.
  if (!dataDefinitions() || force) setDataDefinitions(make<SarvikDataDefinions>());
  const Ref<SarvikDataDefinions> list = dataDefinitions();
  if (!list->dataLoading() && !list->dataLoaded()) list->loadDataDefinitions(*this);
  return list;
}

Ref<SarvikDocuments> SarvikTreeNode::getDocuments(bool force) {
  if (!sarvikDocuments() || force) setSarvikDocuments(make<SarvikDocuments>());
  const Ref<SarvikDocuments> list = sarvikDocuments();
  if (!list->dataLoading() && !list->dataLoaded()) list->loadDocuments(*this);
  return list;
}

// Starts no load itself, so the result is null until getDataDefinitions() has brought points in.
// If names repeat, the first match wins.
SarvikDataDefinition* SarvikTreeNode::getDataDefinitionByName(const QString& name, bool force) {
  if (!dataDefinitions() || force) setDataDefinitions(make<SarvikDataDefinions>());
  const Ref<ObservableList>& loaded = dataDefinitions()->dataDefinitions();
  if (!loaded) return nullptr;
  for (const Value& item : loaded->toArray())
    if (auto* definition = item.as<SarvikDataDefinition>(); definition && definition->name() == name)
      return definition;
  return nullptr;
}

void SarvikTreeNode::loadSelfDataDefinition() {
  if (selfDataDefinition()) return;
  SarvikAPI::getInstance(host(), true)
      ->getSelfDataDefinitionXML(
          whileAlive(this,
                     [this](const Ref<Object>& answer) {
                       if (const auto definition = SarvikDataFactory::fromAnswer(answer))
                         setSelfDataDefinition(definition);
                       const Ref<SarvikDataDefinition> own = selfDataDefinition();
                       if (!own) return;
                       // Only gaps are filled, with the node's host and the definition's data;
                       // what the server sent stays.
                       if (own->host().isEmpty()) own->setHost(host());
                       if (own->navOrd().isEmpty()) own->setNavOrd(QString(own->data()));
                     }),
          simpleOrd());
}

}  // namespace sarvik
