#pragma once

#include "core/xml_view.h"
#include "live/nodes/tree_node.h"

// What data services say about their nodes, put into the terms of the model.
namespace sarvik::DataNodes {

QString dataOrd(const QString& path);  // "slot:/AHU1" of "/AHU1" and its like
QString fileOrd(const QString& path);  // "file:!img/x.png" of "/img/x.png" and its like
QString pathOf(const QString& ord);    // "/AHU1" of "slot:/AHU1"

// What an "@" ord of the node reads.
QString memberText(const XmlView& node, const QString& name);

bool isPoint(const XmlView& node);
// A definition of the kind that the point has.
Ref<SarvikDataDefinition> makeDefinition(const XmlView& node, const QString& host, const QString& navOrd);
// Tells a definition all but where the point lives. It stays of its kind.
void describe(SarvikDataDefinition& definition, const XmlView& node);
// What the definition would be if it were of the kind that the point has; none if it is.
Ref<SarvikDataDefinition> makeOfOtherKind(const SarvikDataDefinition& definition, const XmlView& node);

Ref<SarvikTreeNode> makeTreeNode(const XmlView& node, const QString& host);
Ref<SarvikTreeNode> makeTreeNode(SarvikDataDefinition& definition, SarvikTreeNode& parent);  // of a point

// The members of a node as points of their own, as the parent shows them.
std::vector<Ref<SarvikDataDefinition>> makeMetadata(const XmlView& node, const SarvikTreeNode& parent,
                                                    const QString& host);

}  // namespace sarvik::DataNodes
