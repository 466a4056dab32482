/*
 * Keeps and edits a tree of nodes. A parent owns its children through counted references, while a
 * child knows its parent by a plain pointer, which has to be cleared when the two part. insert()
 * refuses loops and moves a node from its old place; the add functions, setText() and copy()
 * attach through it. get() and set() lay access by name over this: "@name" means an attribute,
 * another name the child elements.
 */
#include "core/xml.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/list.h"
#include "core/list_of.h"
#include "core/xml_walk.h"

namespace sarvik {

KV_REGISTER(Xml, Object, "");

Xml::Xml(const QString& name, const QString& uri, const QString& prefix)
    : name_(name), prefix_(prefix), uri_(uri) {}

// Nodes that go are let go one after the other and not inside each other, so that a deep tree needs no deep
// stack.
Xml::~Xml() {
  // Never destroyed, so that trees that go at program exit can still use it.
  static auto& doomed = *new std::vector<Ref<Xml>>;
  static bool burying = false;
  for (Ref<Xml>& node : nodes_) {
    // A child held elsewhere lives on, and must not point to a parent that is gone.
    node->parent_ = nullptr;
    if (!node->nodes_.empty()) doomed.push_back(std::move(node));
  }
  // For a chain a, b, c, d: a queues b and starts the loop; letting b go queues c and returns
  // here; c then goes with its leaf d. The calls nest no deeper however long the chain is.
  if (burying) return;
  burying = true;
  while (!doomed.empty()) {
    // Moved out first, because its destructor may add to the vector.
    const Ref<Xml> next = std::move(doomed.back());
    doomed.pop_back();
  }
  burying = false;
}

Ref<Xml> Xml::leaf(Type type, const QString& text) {
  auto node = make<Xml>();
  node->type_ = type;
  node->text_ = text;
  return node;
}
Ref<Xml> Xml::text(const QString& text) {
  return leaf(Type::Text, text);
}
Ref<Xml> Xml::cdata(const QString& text) {
  return leaf(Type::CData, text);
}
Ref<Xml> Xml::raw(const QString& markup) {
  return leaf(Type::Raw, markup);
}

void Xml::setNamespace(const QString& prefix, const QString& uri) {
  prefix_ = prefix;
  uri_ = uri;
}

// --- attributes ---

Xml::Attribute* Xml::find(const QString& name, const QString& uri) {
  for (Attribute& attribute : attributes_)
    if (attribute.name == name && attribute.uri == uri) return &attribute;
  return nullptr;
}

QString Xml::attribute(const QString& name, const QString& uri) const {
  const Attribute* found = const_cast<Xml*>(this)->find(name, uri);
  return found ? found->value : QString();
}

Xml& Xml::setAttribute(const QString& name, const QString& value) {
  return setAttribute(Attribute{"", name, "", value});
}

Xml& Xml::setAttribute(const Attribute& attribute) {
  Attribute* place = find(attribute.name, attribute.uri);
  if (!place) place = &attributes_.emplace_back();
  *place = attribute;
  // Null means missing to attribute() and hasAttribute(), so a null value is stored as "".
  if (place->value.isNull()) place->value = QStringLiteral("");
  return *this;
}

void Xml::removeAttribute(const QString& name, const QString& uri) {
  std::erase_if(attributes_, [&](const Attribute& one) { return one.name == name && one.uri == uri; });
}

// --- namespaces ---

void Xml::declareNamespace(const QString& prefix, const QString& uri) {
  std::erase_if(namespaces_, [&](const Namespace& one) { return one.prefix == prefix; });
  namespaces_.push_back({prefix, uri});
}

QString Xml::namespaceFor(const QString& prefix) const {
  for (const Xml* node = this; node; node = node->parent_) {
    for (const Namespace& one : node->namespaces_)
      if (one.prefix == prefix) return one.uri;
    if (node->isElement() && node->prefix_ == prefix && !node->uri_.isEmpty()) return node->uri_;
  }
  return {};
}

// --- children ---

static bool matches(const Xml& node, const QString& name, const QString& uri) {
  return node.isElement() && (name.isEmpty() || node.name() == name) && (uri.isEmpty() || node.uri() == uri);
}

std::vector<Xml*> Xml::elements(const QString& name, const QString& uri) const {
  std::vector<Xml*> found;
  for (Xml* node : nodes_)
    if (matches(*node, name, uri)) found.push_back(node);
  return found;
}

Xml* Xml::first(const QString& name, const QString& uri) const {
  for (Xml* node : nodes_)
    if (matches(*node, name, uri)) return node;
  return nullptr;
}

std::vector<Xml*> Xml::descendants(const QString& name, const QString& uri) const {
  std::vector<Xml*> found;
  walk(*this, [&](const Xml& node) {
    if (&node != this && matches(node, name, uri)) found.push_back(const_cast<Xml*>(&node));
  });
  return found;
}

QString Xml::content() const {
  if (nodes_.size() == 1 && !nodes_[0]->isElement()) return nodes_[0]->text_;
  // Not null, so that childText() can tell a child without text from a missing one.
  QString text = QStringLiteral("");
  walk(*this, [&](const Xml& node) { text += node.text_; });
  return text;
}

QString Xml::childText(const QString& name) const {
  const Xml* child = first(name);
  return child ? child->content() : QString();
}

Xml* Xml::add(Ref<Xml> node) {
  insert(int(nodes_.size()), node);
  return node;
}

Xml* Xml::add(const QString& name) {
  const QString uri = namespaceFor(QStringLiteral(""));
  return add(make<Xml>(name, uri.isNull() ? QStringLiteral("") : uri));
}

Xml* Xml::addText(const QString& name, const QString& text) {
  Xml* child = add(name);
  child->setText(text);
  return child;
}

// The position counts after the node has left its old place: with a, b, c, moving a to 2 gives b,
// c, a. Beyond the ends it is clamped.
void Xml::insert(int position, Ref<Xml> node) {
  for (const Xml* above = this; above; above = above->parent_) {
    if (above == node) throw Error(QStringLiteral("An element can't stand inside itself"));
    // A node without children is nobody's ancestor, so comparing it with this node was enough.
    if (node->nodes_.empty()) break;
  }
  if (node->parent_) node->parent_->remove(node);
  node->parent_ = this;
  nodes_.insert(nodes_.begin() + std::clamp(position, 0, int(nodes_.size())), std::move(node));
}

void Xml::remove(Xml* node) {
  auto place = std::ranges::find(nodes_, node, &Ref<Xml>::get);
  if (place == nodes_.end()) return;
  node->parent_ = nullptr;
  nodes_.erase(place);
}

void Xml::clear() {
  for (Xml* node : nodes_) node->parent_ = nullptr;
  nodes_.clear();
}

void Xml::setText(const QString& text) {
  if (!isElement()) {
    text_ = text;
    return;
  }
  clear();
  if (!text.isEmpty()) add(Xml::text(text));
}

Ref<Xml> Xml::shallowCopy() const {
  auto copy = make<Xml>(name_, uri_, prefix_);
  copy->type_ = type_;
  copy->text_ = text_;
  copy->line_ = line_;
  copy->attributes_ = attributes_;
  copy->namespaces_ = namespaces_;
  copy->nodes_.reserve(nodes_.size());
  return copy;
}

Ref<Xml> Xml::copy() const {
  Ref<Xml> root;
  Xml* current = nullptr;
  // Entering a node adds its copy and steps into it, leaving it steps back to the parent, so that
  // siblings land side by side.
  walk(
      *this,
      [&](const Xml& node) {
        Ref<Xml> copy = node.shallowCopy();
        current = current ? current->add(copy) : (root = copy).get();
      },
      [&](const Xml&) { current = current->parent_; });
  return root;
}

// --- members ---

bool Xml::hasMember(Name name) const {
  return !get(name).isUndefined();
}

// The answer depends on how many child elements bear the name: none falls back to the object's own
// members, one gives the node, several a list. A child thus hides a member of the same name. A
// missing attribute is undefined, an empty one is "".
Value Xml::get(Name name) const {
  const QString& text = name.text();
  if (text.startsWith(QLatin1Char('@'))) {
    const QString value = attribute(text.mid(1));
    return value.isNull() ? Value() : Value(value);
  }
  const std::vector<Xml*> found = elements(text);
  if (found.empty()) return Object::get(name);
  if (found.size() == 1) return found[0];
  return listOf(found);
}

bool Xml::set(Name name, const Value& value) {
  const QString& text = name.text();
  if (text.startsWith(QLatin1Char('@'))) {
    setAttribute(text.mid(1), value.toText());
    return true;
  }
  // Only the first child of that name is changed, and its own children give way to the text; later
  // ones stay.
  Xml* child = first(text);
  if (!child) child = add(text);
  child->setText(value.toText());
  return true;
}

}  // namespace sarvik
