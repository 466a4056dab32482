#include "live/definitions/data_definition.h"

#include "core/class_info.h"
#include "core/error.h"
#include "live/contracts/api.h"
#include "live/definitions/data_action.h"
#include "live/definitions/data_factory.h"
#include "live/definitions/element_texts.h"
#include "live/ords/ord_utils.h"
#include "live/ords/relativizable_data_item.h"
#include "live/ords/runtime_context_manager.h"
#include "live/values/value.h"
#include "runtime/texts/hex16.h"

namespace sarvik {

KV_REGISTER(SarvikDataDefinition, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikDataDefinition")
    .implements<IRelativizable>()
    .property("name", &SarvikDataDefinition::name, &SarvikDataDefinition::setName)
    .property("baseName", &SarvikDataDefinition::baseName, &SarvikDataDefinition::setBaseName)
    .property("dataType", &SarvikDataDefinition::dataType, &SarvikDataDefinition::setDataType)
    .property("host", &SarvikDataDefinition::host, &SarvikDataDefinition::setHost)
    .changes("hostChanged")
    .property("actualHost", &SarvikDataDefinition::actualHost)
    .changes("hostChanged")
    .property("navOrd", &SarvikDataDefinition::navOrd, &SarvikDataDefinition::setNavOrd)
    .changes("navOrdChanged")
    .property("absoluteNavOrd", &SarvikDataDefinition::absoluteNavOrd)
    .changes("navOrdChanged")
    .property("data", &SarvikDataDefinition::data, &SarvikDataDefinition::setData)
    .property("absoluteDataOrd", &SarvikDataDefinition::absoluteDataOrd)
    .property("tags", &SarvikDataDefinition::tags, &SarvikDataDefinition::setTags)
    .property("icon", &SarvikDataDefinition::icon, &SarvikDataDefinition::setIcon)
    .property("description", &SarvikDataDefinition::description, &SarvikDataDefinition::setDescription)
    .property("unit", &SarvikDataDefinition::unit, &SarvikDataDefinition::setUnit)
    .property("unitDescription", &SarvikDataDefinition::unitDescription,
              &SarvikDataDefinition::setUnitDescription)
    .property("precision", &SarvikDataDefinition::precision, &SarvikDataDefinition::setPrecision)
    .property("fixedPrecision", &SarvikDataDefinition::fixedPrecision,
              &SarvikDataDefinition::setFixedPrecision)
    .property("min", &SarvikDataDefinition::min, &SarvikDataDefinition::setMin)
    .property("max", &SarvikDataDefinition::max, &SarvikDataDefinition::setMax)
    .property("preferredAggregation", &SarvikDataDefinition::preferredAggregation,
              &SarvikDataDefinition::setPreferredAggregation)
    .property("preferredRollup", &SarvikDataDefinition::preferredRollup,
              &SarvikDataDefinition::setPreferredRollup)
    .property("preferredInterval", &SarvikDataDefinition::preferredInterval,
              &SarvikDataDefinition::setPreferredInterval)
    .property("trueText", &SarvikDataDefinition::trueText, &SarvikDataDefinition::setTrueText)
    .property("falseText", &SarvikDataDefinition::falseText, &SarvikDataDefinition::setFalseText)
    .property("actions", &SarvikDataDefinition::actions, &SarvikDataDefinition::setActions)
    .property("hisProxy", &SarvikDataDefinition::hisProxy, &SarvikDataDefinition::setHisProxy)
    .property("updateInProgress", &SarvikDataDefinition::updateInProgress)
    .property("updateOnLoad", &SarvikDataDefinition::updateOnLoad, &SarvikDataDefinition::setUpdateOnLoad)
    .transient()
    .method("updateDataDefinition", &SarvikDataDefinition::updateDataDefinition)
    .method("instancePropertiesSet", &SarvikDataDefinition::instancePropertiesSet)
    .method("getValue", &SarvikDataDefinition::getValue)
    .method("getFormatedValue", &SarvikDataDefinition::getFormatedValue)
    .method("getFormatedName", &SarvikDataDefinition::getFormatedName)
    .method("getFormatedBaseName", &SarvikDataDefinition::getFormatedBaseName)
    .method("getFormatedUnit", &SarvikDataDefinition::getFormatedUnit)
    .method("clone", &SarvikDataDefinition::clone)
    .event("instancePropertiesSet")
    .event("dataDefinitionUpdated")
    .event("hostChanged")
    .event("navOrdChanged")
    .member("parent")
    .transient()
    .member("noUpdate")
    .transient()
    .member("columnsOfQuery")
    .transient();

// --- what a server tells ---

void SarvikDataDefinition::read(const Xml& element) {
  if (element.first("error")) return;
  readFields(element);
  setNoUpdate(true);
  updateOnLoad_ = true;
}

void SarvikDataDefinition::readFields(const Xml& element) {
  setName(childText(element, "name"));
  setBaseName(name().section(u'/', 0, 0));
  setIcon(childText(element, "icon"));
  readData(childText(element, "data"));
  setDescription(childText(element, "description"));
  setPreferredAggregation(childText(element, "preferredAggregation"));
  setPreferredRollup(childText(element, "preferredRollup"));
  setPreferredInterval(childText(element, "preferredInterval"));
  setPreferredColor(Hex16::toUint(childText(element, "preferredColor")));
  setTrended(childText(element, "trended") == QLatin1String("true"));

  Ref<ObservableList> actions;
  if (const Xml* offered = element.first("actions"); offered && offered->first()) {
    actions = make<ObservableList>();
    for (const Xml* action : offered->elements()) actions->addItem(make<SarvikDataAction>(action, this));
  }
  setActions(actions);
}

void SarvikDataDefinition::readData(const QString& text) {
  if (!data().isEmpty()) return;
  const QString ord = QString(text).remove(QStringLiteral("local:|history:|"));
  if (!OrdUtils::isTextRelative(ord))
    setData(ord);
  else if (ord.startsWith(QLatin1String("slot:")))
    setData(QStringLiteral("slot:/SarvikTree/data/") + ord.mid(5));
}

void SarvikDataDefinition::updateDataDefinition() {
  updateInProgress_ = true;
  updateFailed_ = false;
  if (noUpdate()) return finishUpdate(nullptr);
  SarvikAPI::getInstance(actualHost_)
      ->getDataDefinitionXML(whileAlive(this, [this](const Ref<Xml>& element) { finishUpdate(element); }),
                             *this);
}

void SarvikDataDefinition::finishUpdate(const Xml* element) {
  updateInProgress_ = false;
  if (element && !element->first("error")) {
    read(*element);
    if (attributeText(*element, "type") != dataType()) offerReplacement(SarvikDataFactory::fromXML(*element));
  }
  setNoUpdate(true);
  // Values come by the ten thousand, so they do not subscribe.
  if (const Ref<SarvikValue> value = dynamic_cast<SarvikValue*>(parent().get())) value->definitionUpdated();
  dispatch("dataDefinitionUpdated"_n);
}

void SarvikDataDefinition::updateFailed() {
  updateInProgress_ = false;
  updateFailed_ = true;
}

void SarvikDataDefinition::retryUpdate() {
  if (updateFailed_) updateDataDefinition();
}

void SarvikDataDefinition::offerReplacement(const Ref<SarvikDataDefinition>& replacement) {
  replacement_ = replacement;
  copyPlaceTo(*replacement);
}

Ref<SarvikDataDefinition> SarvikDataDefinition::refreshDataDefintionType() {
  if (replacement_) return std::exchange(replacement_, nullptr);
  return this;
}

// --- where the point lives ---

SarvikRuntimeContext* SarvikDataDefinition::ctx() {
  if (!lookForContext_) return context_;
  lookForContext_ = false;
  context_ = SarvikRuntimeContextManager::getContextForObject(this, false);
  if (context_ && host_.isEmpty()) setHost({});
  return context_;
}

bool SarvikDataDefinition::instancePropertiesSet() const {
  return !actualHost_.isNull() && !absoluteNavOrd().isNull() && !absoluteDataOrd().isNull();
}

uint32_t SarvikDataDefinition::pointKey() const {
  if (!pointKey_) pointKey_ = uint32_t(qHashMulti(0, actualHost(), absoluteNavOrd(), absoluteDataOrd())) | 1;
  return pointKey_;
}

void SarvikDataDefinition::tellWhenComplete() {
  if (instancePropertiesSet()) dispatch("instancePropertiesSet"_n);
}

void SarvikDataDefinition::setHost(const QString& host) {
  if (const SarvikRuntimeContext* context = ctx()) {
    host_ = Word(host == QLatin1String("null") || host.isEmpty() ? QString() : host);
    actualHost_ = Word(context->dataHost());
  } else {
    host_ = actualHost_ = Word(host);
  }
  pointKey_ = 0;
  dispatch("hostChanged"_n);
  tellWhenComplete();
}

// Relative ords start from the node of the dashboard. A text that is no ord serves as it is.
QString SarvikDataDefinition::makeAbsolute(const QString& ord) {
  if (ord.isEmpty()) return ord;
  const SarvikRuntimeContext* context = OrdUtils::isTextRelative(ord) ? ctx() : nullptr;
  if (!context) return ord;
  return OrdUtils::convertedOrKept(ord, [context](const QString& relative) {
    return OrdUtils::getAbsoluteOrdFor(relative, context->currentNavOrd());
  });
}

void SarvikDataDefinition::setNavOrd(const QString& ord) {
  static const QString station = QStringLiteral("station:|");
  QString text = ord;
  while (text.startsWith(station + station)) text.remove(0, station.size());
  navOrd_.set(text, makeAbsolute(text));
  pointKey_ = 0;
  if (actualHost_.isNull()) setHost({});
  setNoUpdate(false);
  dispatch("navOrdChanged"_n);
  tellWhenComplete();
}

void SarvikDataDefinition::setData(const QString& ord) {
  const QString old = data(), text = ord;
  data_.set(text, makeAbsolute(text));
  pointKey_ = 0;
  setNoUpdate(false);
  if (!same(old, text)) announce("data"_n, old, text);
  tellWhenComplete();
}

void SarvikDataDefinition::setName(const QString& name) {
  assign(name_, name, "name"_n);
  setNoUpdate(false);
  tellWhenComplete();
}

// Not every server tells the base name.
QString SarvikDataDefinition::getFormatedBaseName() const {
  return baseName().isNull() ? name().section(u'/', 0, 0) : baseName();
}

void SarvikDataDefinition::setTags(const QString& tags) {
  const QString old = this->tags();
  texts_.set("tags"_n, tags);
  if (!same(old, tags)) announce("tags"_n, old, tags);
  setNoUpdate(false);
  tellWhenComplete();
}

const QString& SarvikDataDefinition::precision() const {
  return precision_.isEmpty() ? fixedPrecision() : precision_;
}

void SarvikDataDefinition::setPrecision(const QString& precision) {
  assign(precision_, Word(precision), "precision"_n);
}

const Ref<ObservableList>& SarvikDataDefinition::actions() const {
  if (!actions_) actions_ = make<ObservableList>();
  return actions_;
}

void SarvikDataDefinition::setActions(const Ref<ObservableList>& actions) {
  if (!actions && !actions_) return;
  assign(actions_, actions, "actions"_n);
}

// --- copies ---

Ref<SarvikDataDefinition> SarvikDataDefinition::clone() const {
  const Ref<Object> copy = classInfo().create();
  auto& definition = static_cast<SarvikDataDefinition&>(*copy);
  copyTo(definition);
  return &definition;
}

void SarvikDataDefinition::copyTo(SarvikDataDefinition& target) const {
  const QString description = target.description();  // is not copied
  target.texts_ = texts_;
  target.texts_.set("description"_n, description);
  target.name_ = name_;
  target.dataType_ = dataType_;
  copyPlaceTo(target);
  target.icon_ = icon_;
  target.unit_ = unit_;
  target.unitDescription_ = unitDescription_;
  target.precision_ = Word(precision());
  target.preferredColor_ = preferredColor_;
  target.preferredRollup_ = preferredRollup_;
  target.preferredInterval_ = preferredInterval_;
  target.trended_ = trended_;
  target.noUpdate_ = noUpdate_;
  target.updateOnLoad_ = true;
  Ref<ObservableList> actions;
  if (actions_) {
    actions = make<ObservableList>();
    for (const Value& action : actions_->toArray())
      if (auto* offered = action.as<SarvikDataAction>()) actions->addItem(offered->clone(&target));
  }
  target.setActions(actions);
}

void SarvikDataDefinition::copyPlaceTo(SarvikDataDefinition& target) const {
  target.host_ = host_;
  target.actualHost_ = actualHost_;
  target.navOrd_.set(navOrd(), absoluteNavOrd());
  target.data_.set(data(), absoluteDataOrd());
  target.pointKey_ = pointKey_;
  target.texts_.set("tags"_n, tags());
  target.context_ = context_;
  target.lookForContext_ = !context_;
}

bool SarvikDataDefinition::compare(const SarvikDataDefinition* other) const {
  return other && absoluteNavOrd() == other->absoluteNavOrd() && !name_.isEmpty() && !other->name_.isEmpty();
}

// --- documents that move ---

void SarvikDataDefinition::relativize(bool hostItemsOnly) {
  resetCtx();
  const Ref<SarvikRuntimeContext> context = ctx();
  if (!context) return;
  if (host() == context->dataHost()) setHost("");
  if (!hostItemsOnly) {
    setNavOrd(OrdUtils::getRelativeOrdFor(navOrd(), context->currentNavOrd()));
    setData(OrdUtils::getRelativeOrdFor(data(), context->currentNavOrd()));
  }
  updateDataDefinition();
}

void SarvikDataDefinition::unrelativize() {
  const bool differs = navOrd_.isRelative() || data_.isRelative() || host_ != actualHost_;
  setNavOrd(absoluteNavOrd());
  setData(absoluteDataOrd());
  setHost(actualHost());
  if (differs) updateDataDefinition();
}

bool SarvikDataDefinition::findAndReplace(const QString& find, const QString& replacement, int operations) {
  if (find.isEmpty() || replacement.isNull()) return false;
  bool changed = false;
  auto replace = [&](FindReplaceOperation operation, const QString& text, auto setter) {
    if (!(operations & operation) || text.isNull()) return;
    const bool strict = operation == FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH ||
                        operation == FIND_REPLACE_OPERATION_DATA_STRINCT_PATH;
    const QString result =
        strict ? OrdUtils::replaceStrict(text, find, replacement) : QString(text).replace(find, replacement);
    if (result == text) return;
    (this->*setter)(result);
    changed = true;
  };
  replace(FIND_REPLACE_OPERATION_HOST, host_, &SarvikDataDefinition::setHost);
  replace(FIND_REPLACE_OPERATION_NODE_ORD, navOrd(), &SarvikDataDefinition::setNavOrd);
  replace(FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH, navOrd(), &SarvikDataDefinition::setNavOrd);
  replace(FIND_REPLACE_OPERATION_DATA, data(), &SarvikDataDefinition::setData);
  replace(FIND_REPLACE_OPERATION_DATA_STRINCT_PATH, data(), &SarvikDataDefinition::setData);
  if (changed) updateDataDefinition();
  return changed;
}

std::vector<Ref<RelativizableDataItem>> SarvikDataDefinition::getRelativizableDataItems() {
  auto item = make<RelativizableDataItem>();
  item->setHost(host_);
  item->setNavOrd(navOrd());
  item->setDataOrd(data());
  item->setHostField("host"_n);
  item->setNavOrdField("navOrd"_n);
  item->setDataField("data"_n);
  item->setInstance(this);
  return {item};
}

// --- values as people read them ---

Value SarvikDataDefinition::getValue(const Value& value) const {
  return value.isNone() ? value : Value(value.toText());
}

Value SarvikDataDefinition::getFormatedValue(const Value& value) const {
  return getValue(value);
}

QString SarvikDataDefinition::getFormatedUnit() const {
  if (unit().isEmpty() || unitDescription().isEmpty()) return "";
  QString text = unitDescription();
  for (qsizetype i = 0; i < text.size(); ++i)
    if (i == 0 || text[i - 1].isSpace()) text[i] = text[i].toUpper();
  return QStringLiteral("%1 (%2)").arg(text, unit());
}

}  // namespace sarvik
