/*
 * Keeps a map's settings, connects it to its source and shows a loading sign while the first poll
 * runs. A change of the source or of a server expression's result leads to updataValue. For the
 * method EXPRESSION the source carries a single SarvikExpression, which updateExpression creates
 * and fills. The sign needs a container, so if the map's list has none yet, the map watches the
 * list and then waits for the container's creation before it begins.
 */
#include "behaviours/maps/base_data_map.h"

#include "core/class_info.h"
#include "core/known_words.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/walks/parent_search.h"
#include "live/values/expression.h"
#include "live/values/parented_collection.h"
#include "live/values/value.h"
#include "runtime/objects/object_copy.h"
#include "toolkit/component.h"

namespace sarvik {

// The source comes last: it is read when all that its first value goes through is there.
KV_REGISTER(BaseDataMap, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "BaseDataMap")
    .feature(knownWords("mappingMethod", BaseDataMap::CONDITION_TABLE, BaseDataMap::VALUE,
                        BaseDataMap::FORMATED, BaseDataMap::RAW, BaseDataMap::STATUS, BaseDataMap::STATUS_OK,
                        BaseDataMap::EXPRESSION, BaseDataMap::NUM_NUM, BaseDataMap::NUM_PRC,
                        BaseDataMap::NUM_ADD, BaseDataMap::NUM_SUB, BaseDataMap::NUM_MUL,
                        BaseDataMap::NUM_DIV, BaseDataMap::NUM_POW, BaseDataMap::NUM_MOD,
                        BaseDataMap::NUM_DIV_INT, BaseDataMap::ADVANCED, BaseDataMap::GRADIENT,
                        BaseDataMap::STR_REPLACE))
    .feature(knownWords("mapType", BaseDataMap::MAP_NUMBER, BaseDataMap::MAP_STRING, BaseDataMap::MAP_ENUM,
                        BaseDataMap::MAP_BOOLEAN))
    .implements<IDataMap>()
    .property("mappingMethod", &BaseDataMap::mappingMethod, &BaseDataMap::setMappingMethod)
    .property("defaultValue", &BaseDataMap::defaultValue, &BaseDataMap::setDefaultValue)
    .property("conditions", &BaseDataMap::conditions, &BaseDataMap::setConditions)
    .property("sarvikValue", &BaseDataMap::sarvikValue, &BaseDataMap::setSarvikValue)
    .everyWrite()
    .silent()
    .property("parent", &BaseDataMap::parent, &BaseDataMap::setParent)
    .transient()
    .property("value", &BaseDataMap::value, &BaseDataMap::setValue)
    .transient()
    .property("label", &BaseDataMap::label, [](BaseDataMap&, const Value&) {})
    .silent()
    .transient()
    .method("updataValue", &BaseDataMap::updataValue)
    .method("map", &BaseDataMap::map)
    .method("createConditions", &BaseDataMap::createConditions)
    .method("setMapType", &BaseDataMap::setMapType)
    .method("newCondition", &BaseDataMap::newCondition)
    .method("updateExpression", &BaseDataMap::updateExpression);

// --- settings ---

// One copy for all maps: each change of a source compares these.
static const QString& shared(QStringView text) {
  return Name(text.toString()).text();
}

void BaseDataMap::setMappingMethod(const QString& method) {
  // A map with a type of its own does not keep CONDITION_TABLE: the type moves to the map type and
  // the method becomes VALUE.
  const bool asksForOwnTable = method == CONDITION_TABLE && !ownMapType().isEmpty();
  if (asksForOwnTable) setMapTypeAlone(shared(ownMapType()));
  assign(mappingMethod_, asksForOwnTable ? shared(VALUE) : method, "mappingMethod"_n,
         [this] { updateExpression(); });
}

void BaseDataMap::setConditions(const Ref<ObservableList>& conditions) {
  assign(conditions_, conditions, "conditions"_n, [this] {
    // The method can still be CONDITION_TABLE here if it was assigned without its setter, as
    // copyParameters does; setting it again makes the conversion.
    if (mappingMethod_ == CONDITION_TABLE && mapType_.isEmpty()) setMappingMethod(mappingMethod_);
    updataValue();
  });
}

void BaseDataMap::setDefaultValue(const Value& value) {
  if (same(defaultValue(), value)) return;
  const Value old = defaultValue_.replace(value);
  // Updated before the announcement, so that listeners to the default already find the new output.
  updataValue();
  announce("defaultValue"_n, old, value);
}

Value BaseDataMap::value() const {
  // A list of two is handed out over two reads: [1, "red"] gives true first and "red" from then
  // on. Reading thus changes value_, and `pair` keeps the list alive while it is overwritten.
  const Ref<List> pair = value_.as<List>();
  if (!pair || pair->size() != 2) return value_;
  value_ = (*pair)[1];
  return (*pair)[0].toBoolean();
}

// --- the source ---

void BaseDataMap::setSarvikValue(IMapValue* source) {
  const Ref<IMapValue> taken = source;  // it may be the one that is let go
  releaseSource();
  source_ = taken;
  if (!taken) return;
  // Both listeners and the expression are in place before setEnabled, so that a poll begun by it
  // is heard and uses the right expression.
  taken->addEventListener("valueChanged"_n, Listener(this, &BaseDataMap::updataValue));
  taken->addEventListener("firstPollStarted"_n, Listener(this, &BaseDataMap::beginLoading));
  updateExpression();
  updataValue();
  taken->setEnabled(true);
  taken->setParent(this);
}

void BaseDataMap::releaseSource() {
  if (!source_) return;
  // Undoes setSarvikValue. source_ must stay set to the end, because serverExpression and
  // endLoading still reach the source through it; the caller replaces it afterwards.
  source_->setEnabled(false);
  source_->removeEventListener("valueChanged"_n, Listener(this, &BaseDataMap::updataValue));
  source_->removeEventListener("firstPollStarted"_n, Listener(this, &BaseDataMap::beginLoading));
  if (SarvikExpression* expression = serverExpression())
    expression->removeEventListener("resultChanged"_n, Listener(this, &BaseDataMap::updataValue));
  endLoading();
  source_->setParent(nullptr);
}

QString BaseDataMap::label() const {
  return source_ ? source_->displayFullName() : QString("");
}

SarvikValue* BaseDataMap::liveSource() const {
  return dynamic_cast<SarvikValue*>(source_.get());
}

SarvikExpression* BaseDataMap::serverExpression() const {
  const SarvikValue* live = liveSource();
  const ObservableList* expressions = live ? live->expressions().get() : nullptr;
  // Any count but one gives null, upon which updateExpression puts a new list in place.
  return expressions && expressions->length() == 1 ? expressions->getItemAt(0).as<SarvikExpression>()
                                                   : nullptr;
}

void BaseDataMap::expressionChanged() {
  if (mappingMethod_ == EXPRESSION) updateExpression();
}

void BaseDataMap::updateExpression() {
  SarvikValue* live = liveSource();
  if (!live) return;
  // Other methods need no server expression, so one left over from EXPRESSION is dropped.
  if (mappingMethod_ != EXPRESSION) return live->setExpressions(nullptr);
  if (!serverExpression()) live->setExpressions(make<ObservableList>(Arguments{make<SarvikExpression>()}));
  // The listener comes before the text, so that a result following from it is not missed.
  serverExpression()->addEventListener("resultChanged"_n, Listener(this, &BaseDataMap::updataValue));
  serverExpression()->setExpression(expression_);
}

// --- the container's sign that the first value is on its way ---

void BaseDataMap::setParent(const WeakRef<Object>& list) {
  assign(parent_, list, "parent"_n, [this] { awaitContainer(); });
}

// A first poll may begin while the map's list is on its way into a container.
void BaseDataMap::awaitContainer() {
  // A watch on an earlier list must not outlive the move to another one.
  listWatch_.end();
  auto* list = dynamic_cast<SarvikParentedCollection*>(parent_.get());
  // Without a first poll under way there is no sign to show, and nothing is watched.
  if (!list || !isFirstPollInProgress()) return;
  if (list->parent()) return findContainer();
  listWatch_ = watch(list, QStringLiteral("parent"), [this](const Value&) { findContainer(); });
}

void BaseDataMap::findContainer() {
  auto* container = dynamic_cast<Component*>(findParentOfType<ISarvikComponentContainer>(this));
  // The watch stays on in this case, so a later change of the list's parent tries again.
  if (!container) return;
  listWatch_.end();
  if (container->initialized()) return resumeLoading();
  // An unfinished container is left alone until it is complete; resumeLoading then asks again
  // whether the poll still runs.
  container->addEventListener("creationComplete"_n, Listener(this, &BaseDataMap::resumeLoading));
}

bool BaseDataMap::isFirstPollInProgress() const {
  return liveSource() && liveSource()->firstPollInProgress();
}

// The poll may have ended while the container was made, and then nothing would hide the sign again.
void BaseDataMap::resumeLoading() {
  if (isFirstPollInProgress()) beginLoading();
}

void BaseDataMap::checkLoadingStatus(Event* event) {
  // A call without an event, or with another one, counts as a beginning.
  if (event && event->type() == "firstPollEnded"_n) return endLoading();
  beginLoading();
}

void BaseDataMap::beginLoading() {
  if (!source_) return;
  // Registered before the search for a container, so the end of the poll is heard even if none is
  // found yet.
  source_->addEventListener("firstPollEnded"_n, Listener(this, &BaseDataMap::endLoading));
  auto* nearest = findParentOfType<ISarvikContainer>(this);
  if (!nearest) return awaitContainer();
  auto* container = dynamic_cast<ISarvikComponentContainer*>(nearest);
  // Remembers who was told to show the sign, so that endLoading hides it there even if the map has
  // moved since. A nearest container of another kind shows nothing.
  indicating_ = dynamic_cast<Object*>(container);
  if (container) container->showLoadingIndicator(ISarvikComponentContainer::Indicator::Polling);
}

void BaseDataMap::endLoading() {
  if (source_) source_->removeEventListener("firstPollEnded"_n, Listener(this, &BaseDataMap::endLoading));
  // The exchange makes a second call harmless: the sign is hidden once for each time it was
  // remembered.
  if (auto* container = dynamic_cast<ISarvikComponentContainer*>(std::exchange(indicating_, nullptr).get()))
    container->hideLoadingIndicator();
}

// --- copies ---

void BaseDataMap::copyParameters(const BaseDataMap& other) {
  setMapTypeAlone(other.mapType_);
  // Conditions and method are assigned directly, past their setters, so the other map's settled
  // state is taken over without converting or recalculating. The deep copy lets both tables be
  // edited apart.
  assign(conditions_, deepCopy(other.conditions_).as<ObservableList>(), "conditions"_n);
  assign(mappingMethod_, other.mappingMethod_, "mappingMethod"_n);
  setOffset(other.offset_);
  setInMax(other.inMax_);
  setInMin(other.inMin_);
  setOutMax(other.outMax_);
  setOutMin(other.outMin_);
  setGradientInfo(deepCopy(other.gradientInfo_).as<GradientInfo>());
  setOutOfMinColor(other.outOfMinColor_);
  setOutOfMaxColor(other.outOfMaxColor_);
  setExpression(other.expression_);
  setDefaultValue(other.defaultValue());
  setApplyAbs(other.applyAbs_);
  setUseFixed(other.useFixed_);
  setFixedLen(other.fixedLen_);
  setReplacePattern(other.replacePattern_);
}

// The source comes after the settings, so that the copy has its output and its expression at once.
Ref<BaseDataMap> BaseDataMap::clone(Object* parent) const {
  const Ref<BaseDataMap> copy = static_cast<BaseDataMap*>(createNewInstance(this).get());
  // There is no source yet, so setting the parent starts no search for a container.
  copy->setParent(parent ? parent : parent_.get());
  copy->copyParameters(*this);
  // Maps with a fixed type other than MAP_ENUM do not get the value list.
  if (ownMapType().isEmpty() || ownMapType() == MAP_ENUM) copy->setValueList(deepCopy(valueList_).object());
  if (source_) copy->setSarvikValue(source_->clone(copy));
  return copy;
}

}  // namespace sarvik
