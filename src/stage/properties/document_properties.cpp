/*
 * Keeps the property holder of a stage's document in step with the stage, and writes facts about
 * device, user and file into it. The holder lives in the document's id table; known_, filter_ and
 * isCustomized_ remember what was last taken from it. Access goes through existingHolder() or
 * holder(), which notice a holder that has been replaced or altered and take its settings over. A
 * change of filter, or of the matrix in it, reaches the stage through the colorChanged callback.
 */
#include "stage/properties/document_properties.h"

#include "canvas/properties/dynamic_property.h"
#include "dashboard/metadata/property_descriptor.h"
#include "environment/users/user_manager.h"
#include "inspector/facade/property_inspector_manager.h"
#include "platform/system.h"

namespace sarvik {

namespace {

using Facts = std::vector<std::pair<QString, Value>>;

Ref<DynamicProperty> createDynamicProperty(const QString& name, const Value& value) {
  const auto property = make<DynamicProperty>(name, "string", "string", value);
  property->setEnumeration("");
  property->descriptor()->setReadOnly(true);
  return property;
}

// Returns the properties of the list with the facts in them.
std::vector<Value> withFacts(const ObservableList* list, const Facts& facts,
                             DocumentProperties::Missing missing) {
  // This is a copy. Facts that match a property are written into the shared property object, while
  // new properties join only the copy, so the caller has to put them into the document.
  std::vector<Value> items = list ? list->toArray() : std::vector<Value>();
  for (const auto& [name, value] : facts) {
    for (const Ref<DynamicProperty>& property : propertiesIn(list))
      if (property->name() == name) property->setValue(value);
    if (missing == DocumentProperties::Missing::Add && !firstPropertyNamed(list, name))
      items.emplace_back(createDynamicProperty(name, value));
  }
  return items;
}

void fillInSystemProperties(VirtualSarvikContainer& holder, const Facts& facts,
                            DocumentProperties::Missing missing) {
  const Ref<ObservableList> list = holder.systemProperties();
  // The list keeps its length meanwhile, so what lies beyond it in items is new. With two listed
  // properties, one of them "Host", and the facts Host, Username and Login, items holds four and
  // the last two are added.
  const std::vector<Value> items = withFacts(list, facts, missing);
  if (list)
    list->addAll({items.begin() + list->length(), items.end()});
  else if (!items.empty())
    holder.setSystemProperties(make<SarvikParentedCollection>(items));
}

// A fact without text is stored as an empty string, not as a null one.
QString orEmpty(const QString& text) {
  return text.isNull() ? QStringLiteral("") : text;
}

}  // namespace

DocumentProperties::DocumentProperties(StageContainer& stage, std::function<void()> colorChanged)
    : stage_(stage), colorChanged_(std::move(colorChanged)) {}

// --- the holder ---

VirtualSarvikContainer* DocumentProperties::declaredHolder() const {
  const Value* entry = stage_.runtime()->internalDocument().find(holderId);
  return entry ? entry->as<VirtualSarvikContainer>() : nullptr;
}

// Each collection found under its own id is moved into the holder and its entry erased, so a
// second call finds nothing left to do.
void DocumentProperties::takeOverBareCollections() {
  using Setter = void (VirtualSarvikContainer::*)(const Ref<ObservableList>&);
  static const std::pair<QString, Setter> collections[] = {
      {"dashboardDynamicProperties", &VirtualSarvikContainer::setDynamicProperties},
      {"dashboardProperties", &VirtualSarvikContainer::setDashboardProperties},
      {"systemProperties", &VirtualSarvikContainer::setSystemProperties}};
  InternalDocument& document = stage_.runtime()->internalDocument();
  for (const auto& [id, setter] : collections) {
    const Value* entry = document.find(id);
    // The reference keeps the list alive once its entry is erased below.
    const Ref<ObservableList> list = entry ? entry->as<ObservableList>() : nullptr;
    if (!list) continue;
    document.erase(id);
    // The first collection found brings the holder into being, and the others join it there.
    if (!declaredHolder()) document.insert(holderId, make<VirtualSarvikContainer>());
    (declaredHolder()->*setter)(list);
  }
}

VirtualSarvikContainer* DocumentProperties::existingHolder() {
  takeOverBareCollections();
  VirtualSarvikContainer* found = declaredHolder();
  // A holder that came with a document, or whose filter or flag was set directly, differs from
  // what is remembered here. Its settings are taken over before anyone uses it.
  if (found && (found != known_ || found->scrollColorFilter() != filter_ ||
                found->scrollbarsCustomized() != isCustomized_))
    takeSettingsOf(found);
  return found;
}

VirtualSarvikContainer& DocumentProperties::holder() {
  // Either branch leaves known_ pointing at the holder in the table, which is what the return
  // relies on.
  if (!existingHolder()) setHolder(make<VirtualSarvikContainer>());
  return *known_;
}

void DocumentProperties::setHolder(VirtualSarvikContainer* holder) {
  InternalDocument& document = stage_.runtime()->internalDocument();
  if (!holder)
    document.erase(holderId);
  else if (holder != declaredHolder())
    document.insert(holderId, holder);
  takeSettingsOf(holder);
}

void DocumentProperties::clear() {
  // The reference holds the object through its own clearing, even if its table entry goes
  // meanwhile.
  if (const Ref<VirtualSarvikContainer> found = existingHolder()) found->clearAll();
  takeSettingsOf(nullptr);
}

// --- scroll bars ---

void DocumentProperties::takeSettingsOf(VirtualSarvikContainer* holder) {
  known_ = holder;
  isCustomized_ = holder && holder->scrollbarsCustomized();
  if (holder) {
    holder->setOwner(&stage_);
    if (!isCustomized_) holder->setScrollColorFilter(nullptr);
    if (isCustomized_ && !holder->scrollColorFilter())
      holder->setScrollColorFilter(make<KvColorMatrixFilter>());
  }
  follow(holder ? holder->scrollColorFilter() : nullptr);
}

void DocumentProperties::follow(KvColorMatrixFilter* filter) {
  // Without this return a repeated call would announce a colour change that did not happen.
  if (filter == filter_) return;
  const Listener listener(this, &DocumentProperties::colorChanged);
  // The old filter must lose the listener, or changes to its matrix would go on recolouring the
  // stage.
  if (filter_) filter_->removeEventListener("colorMatrixFilterChanged"_n, listener);
  filter_ = filter;
  if (filter_) filter_->addEventListener("colorMatrixFilterChanged"_n, listener);
  colorChanged();
}

void DocumentProperties::setScrollColorFilter(KvColorMatrixFilter* filter) {
  holder().setScrollColorFilter(filter);
  follow(filter);
}

void DocumentProperties::setScrollbarsCustomized(bool customized) {
  holder().setScrollbarsCustomized(customized);
  // The flag alone is not enough: this creates or drops the filter to match and tells the stage if
  // the filter changed.
  takeSettingsOf(known_);
  if (customized) rebuildInspectorSoon();
}

void rebuildInspectorSoon() {
  constexpr double delay = 300;
  PropertyInspectorManager::instance().updateLater(delay);
}

void colorScrollBars(Component& component, const KvColorMatrixFilter* filter) {
  component.setStyle("scrollColorFilter"_n, filter ? Value(filter->filter()) : Value(nullptr));
  // The same filter may hold another matrix.
  component.notifyStyleChangeInChildren("scrollColorFilter"_n, true);
}

// --- values from outside ---

void DocumentProperties::applyParameters(const Record& parameters) {
  const std::vector<Ref<DynamicProperty>> properties = propertiesIn(holder().dynamicProperties());
  for (Name name : parameters.keys()) {
    // A property of the right name but another type is passed over in favour of a later text
    // property. Parameters that match none are ignored.
    const auto found = std::ranges::find_if(properties, [&](const Ref<DynamicProperty>& property) {
      return property->name() == name.text() && property->type() == u"string";
    });
    if (found != properties.end()) (*found)->setValue(parameters.get(name));
  }
}

void DocumentProperties::fillInDevice(Missing missing) {
  const QSize screen = System::instance().screenSize();
  const Facts facts = {
      {"Mobile", true}, {"Screen Resolution X", screen.width()}, {"Screen Resolution Y", screen.height()}};
  // Unlike the system properties, which are extended in place, the device facts end up in a new
  // collection that replaces the old one but holds the same property objects.
  const Ref<VirtualSarvikContainer> box = &holder();
  box->setDashboardProperties(
      make<SarvikParentedCollection>(withFacts(box->dashboardProperties(), facts, missing)));
}

void DocumentProperties::fillInUser(Missing missing) {
  const UserManager& users = UserManager::instance();
  const SarvikUser& user = *users.currentUser();
  fillInSystemProperties(
      holder(),
      {{"Host", users.host()}, {"Username", orEmpty(user.fullName())}, {"Login", orEmpty(user.login())}},
      missing);
}

void DocumentProperties::fillInFile(const QString& path) {
  // Without a path the facts about the former file stay as they are, which lets a caller refresh
  // the user's facts alone.
  if (path.isEmpty()) return;
  const qsizetype slash = path.lastIndexOf(u'/');
  // "shared/a/b.kvml" has its last slash at 8, giving the folder "shared/a" and the file name
  // "b.kvml". With no slash the index is -1, so the folder is empty and the name starts at 0.
  const QString folder = slash < 0 ? QString() : path.first(slash);
  fillInSystemProperties(
      holder(),
      {{"Full path", path}, {"Folder", orEmpty(folder)}, {"File name", orEmpty(path.sliced(slash + 1))}},
      Missing::Add);
}

}  // namespace sarvik
