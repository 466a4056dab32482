/*
 * Keeps live values or histories in step with the children that its loader finds for a parent
 * definition. A commit first gives the loader its turn; once that has ended, placeholders are
 * adjusted and the series synchronized, and a later commit runs the data pass. Children and shown
 * values are matched by a key made of node and data ords, which decides what is missing. The
 * remaining code turns the parent's ords relative or absolute and routes edits of node and tags in
 * the inspector to the parent definition.
 */
#include "charts/queries/query.h"

#include "core/stored_unless.h"
#include "environment/navigation/synch_manager.h"
#include "inspector/processor/property_rules.h"
#include "live/nodes/tree_node.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"
#include "live/values/fake_value.h"
#include "live/values/fake_value_series.h"
#include "platform/system.h"
#include "platform/texts.h"
#include "runtime/texts/station_escape.h"
#include "toolkit/controls/containers/alert.h"

namespace sarvik {

// A type other than "historic" becomes realtime. The fresh id is what sets the values of this
// query apart from those of others.
static Ref<Object> queryForDroppedPoint(const Ref<SarvikDataDefinition>& definition, const QString& type) {
  const auto query = make<SarvikQuery>();
  query->setQueryId(uniqueId());
  query->setQueryType(type == u"historic" ? SarvikQuery::PQT_HISTORIC : SarvikQuery::PQT_REALTIME);
  query->setOverridenParentNode(QStringLiteral(""));
  query->setOverridenParentTags(QStringLiteral(""));
  query->setParentDataDefinition(definition);
  return query;
}

// The rollup is stored only when the query has its own, since the getter may answer with the
// parent's preferred one. Storing that answer would turn it into a setting of the query, which
// would then no longer follow the parent.
KV_REGISTER(SarvikQuery, SeriesStylingQuery, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikQuery")
    .implements<IRelativizable>()
    .feature(QueryForPoints{.nodeOrdPrefix = {}, .make = queryForDroppedPoint})
    .include(drillDownMembers<SarvikQuery>)
    .property("interval", &SarvikQuery::interval, &SarvikQuery::setInterval)
    .property("rollup", &SarvikQuery::rollup, &SarvikQuery::setRollup)
    .with(storedUnless<SarvikQuery>(std::not_fn(&SarvikQuery::hasOwnRollup)))
    .property("dateRange", &SarvikQuery::dateRange, &SarvikQuery::setDateRange)
    .property("displayName", &SarvikQuery::displayName, &SarvikQuery::setDisplayName)
    .property("synchronized", &SarvikQuery::synchronized)
    .silent()
    .property("sampleDataDefinition", &SarvikQuery::sampleDataDefinition)
    .silent();

// --- settings ---

QString SarvikQuery::rollup() const {
  return rollup_.isEmpty() && parentDataDefinition() ? parentDataDefinition()->preferredRollup() : rollup_;
}

void SarvikQuery::push(QString& setting, const QString& text, Name property) {
  assign(setting, text, property);
  setPropertyInManagedProviders(property, text);
}

void SarvikQuery::setDisplayName(const QString& name) {
  // The name goes to the series rather than to the values; histories shown later receive it in
  // showHistory or exchange.
  assign(displayName_, name, "displayName"_n, [&] { setPropertyForAllManagedSeries("displayName"_n, name); });
}

void SarvikQuery::seriesCountChanged() {
  // The count steers the placeholder histories of adjustFakeSeries, which adds none for other
  // types.
  if (queryType() == PQT_HISTORIC) invalidateSeries();
}

QString SarvikQuery::getName() const {
  if (!parentDataDefinition()) return getClassName();
  // Both places are filled in one pass, so a percent sign in the name does no harm; a point called
  // Temp gives "Temp (historic)".
  return QStringLiteral("%1 (%2)").arg(parentDataDefinition()->name(),
                                       queryType() == PQT_HISTORIC ? u"historic" : u"realtime");
}

void SarvikQuery::setForceSynchronize(bool) {
  const Ref<Object> self = this;
  // With no count to keep, dropping the children first makes synchronize remove the histories at
  // once. With a count, the shown series stay during the load and can be handed to their
  // successors after it.
  if (totalSeriesCount_ == 0) {
    loader().dropChildren();
    synchronize();
  }
  loader().reloadAnew();
}

// --- the commit ---

bool SarvikQuery::canBeSynchronized() const {
  return !queryId().isEmpty() && queryType() != 0 && sarvikComponentContainer() &&
         sarvikComponentContainer()->binder();
}

void SarvikQuery::commitProperties() {
  using Kind = DrillDownLoader::Kind;
  // Both flags are taken here, unlike in the base method. A data pass is not lost by that, because
  // synchronize asks for one again.
  const bool hasChanged = std::exchange(invalidateSeriesFlag_, false);
  const bool isDataPass = std::exchange(invalidateDataFlag_, false);
  const Kind kind = queryType() == PQT_HISTORIC ? Kind::Series : Kind::Values;
  const auto& children = loader().children();
  if (!children.empty() && children.front()->isA(SarvikValueSeries::staticClass()) != (kind == Kind::Series))
    loader().cancel();  // they were loaded for the other type
  if (loader().state() == DrillDownLoader::State::NotInitialized) dropSchedule();
  if (loader().commit(canBeSynchronized(), kind)) return;
  // A commit with neither flag up counts as a change, so a bare invalidateProperties synchronizes
  // too; the data flag alone leads to checkLoadData. Placeholders are adjusted first because
  // synchronize exchanges them for new children.
  if (loader().hasEnded() && (hasChanged || !isDataPass) && canBeSynchronized()) {
    adjustFakeSeries();
    synchronize();
  } else if (isDataPass) {
    checkLoadData();
  }
}

SarvikDataDefinition* SarvikQuery::sampleDataDefinition() const {
  return loader().children().empty() ? nullptr : loader().children().front()->dataDefinition().get();
}

QString SarvikQuery::getSarvikValueHash(const SarvikValue& value) {
  return value.absoluteNodeOrd() +
         (value.dataDefinition() ? value.dataDefinition()->absoluteDataOrd() : QString());
}

QSet<QString> SarvikQuery::keysOf(const Values& values) {
  QSet<QString> keys;
  // A placeholder carries a clone of a real definition. If it had a key, it could pass for the
  // child itself, which would then not be reported as missing.
  for (const Ref<SarvikValue>& value : values)
    if (!value->isA(FakeSarvikValue::staticClass()) && !value->isA(FakeSarvikValueSeries::staticClass()))
      keys.insert(getSarvikValueHash(*value));
  return keys;
}

SarvikQuery::Values SarvikQuery::childrenMissingFrom(const Values& shown) const {
  const QSet<QString> keys = keysOf(shown);
  Values missing = loader().children();
  std::erase_if(missing,
                [&](const Ref<SarvikValue>& child) { return keys.contains(getSarvikValueHash(*child)); });
  return missing;
}

// --- relative ords ---

SarvikRuntimeContext* SarvikQuery::ctx() {
  // Looked up on first use, and again whenever the weak reference is empty.
  if (!context_) context_ = SarvikRuntimeContextManager::getContextForObject(this);
  return context_;
}

void SarvikQuery::relativize(bool hostItemsOnly) {
  const Ref<SarvikDataDefinition> parent = parentDataDefinition();
  if (hostItemsOnly || !parent || !ctx()) return;
  const QString base = ctx()->currentFullNavOrd();
  setOverridenParentNode(OrdUtils::getRelativeOrdFor(parent->navOrd(), base));
  parent->setData(OrdUtils::getRelativeOrdFor(parent->data(), base));
}

void SarvikQuery::unrelativize() {
  const Ref<SarvikDataDefinition> parent = parentDataDefinition();
  if (!parent || !ctx()) return;
  const QString base = ctx()->currentFullNavOrd();
  // An empty nav ord is replaced by the definition's absolute one before it is resolved against
  // the base.
  const QString node = parent->navOrd().isEmpty() ? parent->absoluteNavOrd() : parent->navOrd();
  setOverridenParentNode(OrdUtils::getAbsoluteOrdFor(node, base));
  parent->setData(OrdUtils::getAbsoluteOrdFor(parent->absoluteDataOrd(), base));
}

// The parent definition replaces in its own texts.
bool SarvikQuery::findAndReplace(const QString& find, const QString&, int operations) {
  constexpr int nodes = FIND_REPLACE_OPERATION_NODE_ORD | FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH;
  if (!(operations & nodes) || !overridenParentNode().contains(find)) return false;
  // The children were found by the node's earlier text, so the loader has to start over.
  loader().reset();
  return true;
}

std::vector<Ref<RelativizableDataItem>> SarvikQuery::getRelativizableDataItems() {
  const Ref<SarvikDataDefinition> parent = parentDataDefinition();
  if (!parent) return {};
  const auto item = make<RelativizableDataItem>();
  item->setHost(parent->host());
  item->setNavOrd(parent->navOrd());
  item->setDataOrd(parent->data());
  item->setInstance(this);
  return {item};
}

// --- what users edit ---

namespace {

void editParent(SarvikQuery& query, const Edit& edit) {
  const Ref<SarvikDataDefinition> parent = query.parentDataDefinition();
  if (!parent) return;
  // A typed node is escaped here and unescaped in shownParent, so the two must change together.
  // Tags pass through unchanged in both directions.
  if (edit.property == "overridenParentNode"_n)
    parent->setNavOrd(sarvikEscape(fromValue<QString>(edit.value)));
  else
    parent->setTags(fromValue<QString>(edit.value));
  parent->updateDataDefinition();
}

void pasteSelectedNode(SarvikQuery& query, const Edit&) {
  const ISarvikDataTrees* trees = SynchManager::instance().datatrees();
  if (!trees || !trees->showsDashboardTree()) {
    Alert::show({text("CommonContext1", "PropertyInspectorAdapter.functionNotSupported")});
  } else if (const Ref<SarvikTreeNode> node = trees->selectedNode()) {
    // The tree's ord goes in as it is, without the escaping that typed text gets in editParent.
    query.setOverridenParentNode(node->navOrd());
    query.setOverridenParentTags(node->tags());
  }
}

Value shownParent(const SarvikQuery& query, const Edit& edit) {
  if (edit.property == "overridenParentNode"_n) return sarvikUnescape(query.overridenParentNode());
  return query.parentDataDefinition() ? query.parentDataDefinition()->tags() : query.overridenParentTags();
}

// The array is there for its initialisers: they run during static initialisation and so register
// the rules without a call from elsewhere.
const bool parentRules[] = {
    commitRule<SarvikQuery>(CommitStep::QueryParent, {"overridenParentNode", "overridenParentTags"},
                            editParent),
    commitRule<SarvikQuery>(CommitStep::QueryParent, {"pasteSelected"}, pasteSelectedNode),
    readRule<SarvikQuery>(ReadStep::QueryParent, {"overridenParentNode", "overridenParentTags"},
                          shownParent)};

}  // namespace

}  // namespace sarvik
