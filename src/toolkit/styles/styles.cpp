/*
 * Finds the value of a style for a component and turns it into the type the caller wants.
 * StyleChain::get() asks the object's own layers, then its style name, its class, its parent and
 * at last the global declaration. StyleSheet holds the declarations by selector and merges those
 * of a class and its bases once, in stylesOf(). A change to a declaration it holds raises the
 * sheet's version, which makes the chains drop the class styles they remember, and queues a
 * restyle for later.
 */
#include "toolkit/styles/styles.h"

#include <QColor>
#include <QVarLengthArray>
#include <unordered_set>

#include "core/class_info.h"
#include "core/frames.h"
#include "core/nesting.h"
#include "core/observable_list.h"
#include "toolkit/application.h"
#include "toolkit/lengths.h"
#include "toolkit/stage.h"
#include "toolkit/styles/built_in_styles.h"

namespace sarvik {

KV_INTERFACE(IStyleClient, "");
KV_REGISTER(StyleDeclaration, Object, "").dynamic();

// --- typed reading ---

uint32_t toColorNumber(const Value& value, uint32_t otherwise) {
  // Only the lower 24 bits are kept: 0xFF112233 gives 0x112233.
  if (value.isNumber()) return std::isnan(value.toNumber()) ? otherwise : value.toUInt() & 0xFFFFFF;
  if (!value.isText()) return otherwise;
  const QString text = value.toText().trimmed();
  // Names and # notations are tried before plain numbers. "255" is neither, so it is read as a
  // number and gives 0x0000FF.
  if (const QColor color(text); color.isValid()) return color.rgb() & 0xFFFFFF;
  const double number = value.toNumber();
  return text.isEmpty() || std::isnan(number) ? otherwise : Value(number).toUInt() & 0xFFFFFF;
}

void IStyleClient::setDocumentStyles(Ref<StyleDeclaration> styles) {
  for (const auto& [name, value] : styles->values()) setStyle(name, value);
}

uint32_t IStyleClient::color(Name name, uint32_t otherwise) const {
  return toColorNumber(getStyle(name), otherwise);
}

double IStyleClient::number(Name name, double otherwise) const {
  const Value value = getStyle(name);
  // Blank text counts as not given, so it yields the default and not a number made from nothing.
  if (value.isNone() || (value.isText() && value.toText().trimmed().isEmpty())) return otherwise;
  const double number = value.toNumber();
  return std::isnan(number) ? otherwise : limitedLength(number);
}

bool IStyleClient::flag(Name name, bool otherwise) const {
  const Value value = getStyle(name);
  if (value.isNone()) return otherwise;
  // The word "false" is text that is not empty, so it is compared by itself, in upper or lower
  // case, before the general conversion.
  return value.isText()
             ? value.toText().compare(QLatin1String("false"), Qt::CaseInsensitive) != 0 && value.toBoolean()
             : value.toBoolean();
}

QString IStyleClient::text(Name name, const QString& otherwise) const {
  const Value value = getStyle(name);
  return value.isNone() ? otherwise : value.toText();
}

std::vector<Value> IStyleClient::list(Name name) const {
  const Value value = getStyle(name);
  if (const auto* list = value.as<List>()) return list->items();
  if (const auto* collection = value.as<ObservableList>()) return collection->toArray();
  if (value.isNone()) return {};
  // A single value that is not text becomes a list of one.
  if (!value.isText()) return {value};
  QString text = value.toText().trimmed();
  // "[1, 2]" and "1, 2" both give the two items "1" and "2". They stay text until colors() or
  // numbers() converts them.
  if (text.startsWith(u'[') && text.endsWith(u']')) text = text.sliced(1, text.size() - 2);
  std::vector<Value> items;
  for (const QString& item : text.split(u',', Qt::SkipEmptyParts)) items.emplace_back(item.trimmed());
  return items;
}

std::vector<uint32_t> IStyleClient::colors(Name name) const {
  std::vector<uint32_t> colors;
  for (const Value& item : list(name)) colors.push_back(toColorNumber(item));
  return colors;
}

std::vector<double> IStyleClient::numbers(Name name) const {
  std::vector<double> numbers;
  // An item that is not a number stays in as NaN, so that positions still match those of the list.
  for (const Value& item : list(name)) numbers.push_back(item.toNumber());
  return numbers;
}

Ref<IFill> IStyleClient::fill(Name name) const {
  const Value value = getStyle(name);
  if (auto* fill = value.as<IFill>()) return fill;
  // A number or a text becomes a solid color; what is neither that nor a fill gives null.
  return value.isNumber() || value.isText() ? make<SolidColor>(toColorNumber(value)) : Ref<SolidColor>();
}

Ref<IStroke> IStyleClient::stroke(Name name) const {
  return getStyle(name).as<IStroke>();
}

// --- declarations ---

void StyleDeclaration::setStyle(Name name, const Value& value) {
  // Undefined means removal. Null is a value like others: it is kept and ends the search in
  // StyleChain::get().
  if (value.isUndefined()) return clearStyle(name);
  const Value old = std::exchange(values_[name], value);
  tell(name, old, value);
}

void StyleDeclaration::clearStyle(Name name) {
  const Value* held = values_.find(name);
  if (!held) return;
  // Copied first, because remove() takes away what held points to.
  const Value old = *held;
  values_.remove(name);
  tell(name, old, {});
}

void StyleDeclaration::tell(Name name, const Value& old, const Value& value) {
  // Spares making an event for the many declarations nobody listens to.
  if (!hasEventListener("styleChanged"_n)) return;
  dispatchEvent(*make<PropertyChangeEvent>("styleChanged"_n, this, name, old, value));
}

Value StyleDeclaration::getStyle(Name name) const {
  const Value* value = values_.find(name);
  return value ? *value : Value();
}

Value StyleDeclaration::get(Name name) const {
  return getStyle(name);
}

bool StyleDeclaration::set(Name name, const Value& value) {
  setStyle(name, value);
  return true;
}

std::vector<Name> StyleDeclaration::keys() const {
  std::vector<Name> names;
  for (const auto& [name, value] : values_) names.push_back(name);
  return names;
}

// --- the sheet ---

namespace {

std::unordered_set<Name> inheritingStyles() {
  std::unordered_set<Name> names;
  // Inheritance goes by name alone: if one class declares a style as inheriting, it inherits for
  // every class.
  for (const ClassInfo* info : ClassInfo::all())
    for (const StyleInfo& style : info->ownStyles())
      if (style.inherits) names.insert(style.name);
  return names;
}

// Style names are asked for in runs of the same one.
struct NamedDeclaration {
  QString name;
  const StyleDeclaration* declaration = nullptr;
};
NamedDeclaration& lastNamed() {
  static auto& last = *new NamedDeclaration;
  return last;
}

Ref<List> colors(std::initializer_list<Value> values) {
  return make<List>(values);
}

}  // namespace

bool StyleSheet::inherits(Name name) {
  // Collected at the first question and then fixed, so classes registered later add nothing.
  static const std::unordered_set<Name> names = inheritingStyles();
  return names.contains(name);
}

StyleSheet& StyleSheet::instance() {
  static auto& sheet = *new StyleSheet;
  return sheet;
}

StyleSheet::StyleSheet() {
  const std::pair<const char*, Value> initial[] = {
      {"color", 0x222222},
      {"disabledColor", 0xAAB3B3},
      {"fontFamily", "Arial"},
      {"fontSize", 12},
      {"fontStyle", "normal"},
      {"fontWeight", "normal"},
      {"textAlign", "left"},
      {"textDecoration", "none"},
      {"textIndent", 0},
      {"letterSpacing", 0},
      {"kerning", false},
      {"leading", 2},
      {"textSelectedColor", 0x222222},
      {"textRollOverColor", 0x222222},
      {"themeColor", 0x009DFF},
      {"borderColor", 0xB7BABC},
      {"fillColors", colors({0xFFFFFF, 0xCCCCCC, 0xFFFFFF, 0xEEEEEE})},
      {"fillAlphas", colors({0.6, 0.4, 0.75, 0.65})},
      {"highlightAlphas", colors({0.3, 0})},
      {"cornerRadius", 4},
      {"verticalAlign", "top"},
  };
  auto global = make<StyleDeclaration>();
  // Filled before adopt() adds the listener, so these first values queue no restyle.
  for (const auto& [name, value] : initial) global->setStyle(name, value);
  adopt(QStringLiteral("global"), global);

  // Scroll bars that work but are not seen.
  auto nullScrollBar = make<StyleDeclaration>();
  for (const char* part : {"track", "upArrow", "downArrow", "thumb"})
    for (const char* state : {"", "Up", "Over", "Down", "Disabled"})
      nullScrollBar->setStyle(QString::fromLatin1(part) + QLatin1String(state) + QStringLiteral("Skin"),
                              nullptr);
  nullScrollBar->setStyle("thumbIcon"_n, nullptr);
  adopt(QStringLiteral(".nullScrollBar"), nullScrollBar);

  // Read once, when the sheet is made: a built-in declaration constructed after that is not seen.
  // Two with the same selector do not merge, the later one replaces the earlier.
  for (const BuiltInStyles* builtIn : BuiltInStyles::all()) {
    auto declaration = make<StyleDeclaration>();
    for (const auto& [name, value] : builtIn->styles) declaration->setStyle(name, value);
    adopt(QString::fromLatin1(builtIn->selector), declaration);
  }
}

StyleDeclaration* StyleSheet::find(const QString& selector) const {
  return declarations_.value(selector);
}

StyleDeclaration& StyleSheet::declaration(const QString& selector) {
  if (StyleDeclaration* found = find(selector)) return *found;
  adopt(selector, make<StyleDeclaration>());
  return *find(selector);
}

void StyleSheet::adopt(const QString& selector, Ref<StyleDeclaration> declaration) {
  declaration->addEventListener("styleChanged"_n, Listener(nullptr, [this](Event&) { changed(); }));
  if (selector == QLatin1String("global")) global_ = declaration;
  declarations_.insert(selector, std::move(declaration));
  // The remembered answer may point to a declaration just replaced, or say that there is none
  // where there now is one.
  lastNamed() = {};
}

void StyleSheet::set(const QString& selector, Ref<StyleDeclaration> declaration, bool restyle) {
  adopt(selector, std::move(declaration));
  ++version_;
  // Goes together with the new version. Chains hold pointers into types_, and the version is how
  // they notice that these are no longer valid.
  types_.clear();
  if (restyle) this->restyle();
}

// Many entries are written in a row at start-up: what stands on the display reads them once, on the next
// frame.
void StyleSheet::changed() {
  const uint64_t version = ++version_;
  types_.clear();
  callLater(nullptr, [this, version] {
    // Each change queues a call, but only the newest finds its own number: after versions 5, 6 and
    // 7 the calls for 5 and 6 do nothing and the one for 7 restyles.
    if (version == version_) restyle();
  });
}

void StyleSheet::restyle() {
  Stage::instance().restyleTree();
}

const StyleSheet::TypeStyles& StyleSheet::stylesOf(const ClassInfo& type) const {
  if (auto known = types_.find(&type); known != types_.end()) return known->second;
  TypeStyles styles;
  // From the class up to its bases. emplace() keeps the value that came first, so the nearer class
  // wins, and within a class the sheet wins over the declared initial value. A class's own initial
  // value therefore also beats what the sheet says of its base.
  for (const ClassInfo* info = &type; info; info = info->base()) {
    for (const QString& selector : {info->qualifiedName(), info->fullName(), info->shortName()})
      if (const StyleDeclaration* entry = find(selector))
        for (const auto& [style, value] : entry->values()) styles.emplace(style, value);
    for (const StyleInfo& style : info->ownStyles())
      if (!style.initial.isUndefined()) styles.emplace(style.name, style.initial);
  }
  return types_.emplace(&type, std::move(styles)).first->second;
}

// --- one object's chain ---

bool StyleChain::set(Name name, const Value& value) {
  if (value.isUndefined()) return clear(name);
  if (!own_) own_ = make<StyleDeclaration>();
  own_->setStyle(name, value);
  return true;
}

const Value* StyleChain::given(Name name) const {
  // Looks only at what was set on the object or came from its document, not at defaults, style
  // name or class.
  const Value* value = own_ ? own_->find(name) : nullptr;
  return value || !document_ ? value : document_->find(name);
}

bool StyleChain::clear(Name name) {
  if (!isOwn(name)) return false;
  own_->clearStyle(name);
  return true;
}

void StyleChain::setDefault(Name name, const Value& value) {
  if (!defaults_) defaults_ = make<StyleDeclaration>();
  defaults_->setStyle(name, value);
}

Value StyleChain::styleName() const {
  return host_ ? Value(host_) : styleName_;
}

void StyleChain::setStyleName(const Value& name) {
  // A component goes into host_ and other values into styleName_. One of the two is empty, so a
  // new name replaces the old one whichever kind it was.
  host_ = name.as<Component>();
  styleName_ = host_ ? Value() : name;
}

const StyleSheet::TypeStyles& StyleChain::typeStyles() const {
  const StyleSheet& sheet = StyleSheet::instance();
  const ClassInfo& type = client_->classInfo();
  // The version is compared before the old pointer is used, because the sheet clears the table it
  // points into whenever it raises the version.
  if (&type != type_ || typeVersion_ != sheet.version()) {
    type_ = &type;
    typeVersion_ = sheet.version();
    typeStyles_ = &sheet.stylesOf(type);
  }
  return *typeStyles_;
}

// Asked at each reading of a style of a component with a style name, so the selector is made on the stack.
static const StyleDeclaration* declarationNamed(const QString& name) {
  NamedDeclaration& last = lastNamed();
  // A null name marks the empty memory. It needs its own test, since QString takes null and empty
  // text for equal.
  if (!last.name.isNull() && name == last.name) return last.declaration;
  QVarLengthArray<QChar, 64> selector{u'.'};
  selector.append(name.constData(), name.size());
  // fromRawData() does not copy, so this key is good only for the lookup, while the array on the
  // stack exists. A miss is remembered too, as null, until adopt() resets it.
  last = {name, StyleSheet::instance().find(QString::fromRawData(selector.constData(), selector.size()))};
  return last.declaration;
}

static Value styleTakenOver(const Object& client, const IStyleClient& from, Name name) {
  // Style names can lead back to where they began, as when two components name each other. The
  // depth limit ends such a round with an undefined value, and the search goes on with the next
  // layer.
  const Nesting nesting(client);
  return nesting.isTooDeep() ? Value() : from.getStyle(name);
}

Value StyleChain::get(Name name, const IStyleClient* parent) const {
  // Defaults set on the object stand before its style name and its class, but after its own and
  // its document's values.
  for (const StyleDeclaration* layer : {own_.get(), document_.get(), defaults_.get()})
    if (const Value* value = layer ? layer->find(name) : nullptr) return *value;
  if (host_) {
    if (const Value value = styleTakenOver(*client_, *host_, name); !value.isUndefined()) return value;
  } else if (!styleName_.isNone()) {
    if (auto* other = styleName_.as<IStyleClient>()) {
      if (const Value value = styleTakenOver(*client_, *other, name); !value.isUndefined()) return value;
    } else {
      // The style name may be a declaration itself; otherwise its text is looked up as a selector,
      // so "title" finds ".title".
      const auto* declaration = styleName_.as<StyleDeclaration>();
      if (!declaration) declaration = declarationNamed(styleName_.toText());
      if (const Value* value = declaration ? declaration->find(name) : nullptr) return *value;
    }
  }
  const StyleSheet::TypeStyles& type = typeStyles();
  if (const auto value = type.find(name); value != type.end()) return value->second;
  // Only inheriting names climb to the parent. A parent that is also the host has been asked above
  // and had no value, so it is not asked twice.
  if (parent && parent != host_.get() && StyleSheet::inherits(name)) return parent->getStyle(name);
  return StyleSheet::instance().global().getStyle(name);
}

}  // namespace sarvik
