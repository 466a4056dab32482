/*
 * Maps document elements to classes for reading, and classes to elements for writing. Reading goes
 * from a namespace address to its table and then to the entry of that name. Writing looks a class
 * up by its address in a separate hash, which each registration updates. Tables are kept for the
 * registry's whole life, so the plain pointers in the hashes stay valid after a table is replaced.
 */
#include "kvml/markup/marshalling_metadata_registry.h"

#include <QDebug>

#include "core/error.h"
#include "runtime/settings/settings.h"

namespace sarvik {

namespace {
const QString alias(const QString& element) {
  return QLatin1Char('!') + element;
}
}  // namespace

NamespaceTable NamespaceTable::ofRegisteredClasses(const QString& prefix, const QString& uri) {
  NamespaceTable table(prefix, uri);
  for (const ClassInfo* info : ClassInfo::all())
    for (const Element& element : info->elements())
      if (element.prefix == prefix) table.add(element.name, *info);
  return table;
}

void NamespaceTable::add(const QString& element, const ClassInfo& classInfo) {
  const auto position = positions_.constFind(element);
  // A known name keeps its place in the order and only changes its class, so the stored positions
  // stay right.
  if (position != positions_.constEnd()) {
    entries_[*position].second = &classInfo;
    return;
  }
  positions_.insert(element, entries_.size());
  entries_.emplace_back(element, &classInfo);
}

const ClassInfo* NamespaceTable::find(const QString& element) const {
  auto position = positions_.constFind(element);
  // The plain name wins: "Foo" is looked up first, and "!Foo" only when that fails.
  if (position == positions_.constEnd()) position = positions_.constFind(alias(element));
  return position == positions_.constEnd() ? nullptr : entries_[*position].second;
}

MarshallingMetadataRegistry& MarshallingMetadataRegistry::instance() {
  // Never destroyed, so references to it still hold while other statics are torn down at exit.
  static auto& registry = *new MarshallingMetadataRegistry;
  return registry;
}

MarshallingMetadataRegistry::MarshallingMetadataRegistry() {
  // Takes the classes registered by the time the registry is made; later ones do not join this
  // table by themselves.
  registerClasses(QStringLiteral("mx"), SarvikSettings::standardNamespaces);
}

void MarshallingMetadataRegistry::registerClasses(const QString& prefix, const QStringList& uris) {
  registerSingleNamespaceMarshallingMetadata(NamespaceTable::ofRegisteredClasses(prefix, uris.first()));
  // With the addresses a, b and c, the table belongs to a, while b and c merely lead to it. The
  // list must not be empty.
  for (const QString& alias : uris.sliced(1)) aliases_[alias] = uris.first();
}

const NamespaceTable* MarshallingMetadataRegistry::tableOf(const QString& uri) const {
  const NamespaceTable* table = byUri_.value(uri);
  // A table registered for the address itself goes before one that an alias leads to.
  return table ? table : byUri_.value(aliases_.value(uri));
}

const ClassInfo* MarshallingMetadataRegistry::findClass(const QString& uri, const QString& element) const {
  const NamespaceTable* table = tableOf(uri);
  return table ? table->find(element) : nullptr;
}

const ClassInfo& MarshallingMetadataRegistry::getClass(const QString& uri, const QString& element) const {
  const NamespaceTable* table = tableOf(uri);
  if (!table) throw Error(QStringLiteral("Unknown namespace '%1'").arg(uri), unknownElement);
  if (const ClassInfo* found = table->find(element)) return *found;
  throw Error(QStringLiteral("Unknown node '%1:%2'").arg(uri, element), unknownElement);
}

const NamespaceTable& MarshallingMetadataRegistry::getMetadataFromNamespacePrefix(
    const QString& prefix) const {
  if (const NamespaceTable* table = byPrefix_.value(prefix)) return *table;
  throw Error(QStringLiteral("Namespace prefix '%1' not defined").arg(prefix));
}

// The result points into the hash, so do not hold it across a registration, which may move the
// entries.
const NodeMetadata& MarshallingMetadataRegistry::getNodeMetadata(const ClassInfo& classInfo) const {
  const auto found = nodes_.constFind(&classInfo);
  if (found != nodes_.constEnd()) return *found;
  throw Error(QStringLiteral("No mapping exists for class '%1'").arg(Value(classInfo).toText()));
}

void MarshallingMetadataRegistry::registerSingleNamespaceMarshallingMetadata(const NamespaceTable& table,
                                                                             bool replace) {
  NamespaceTable* known = byUri_.value(table.uri());
  if (known && replace)
    qWarning().noquote() << "WARNING. Attemtping duplicate metadata mapping for namespace" << table.uri();
  // Entries can only join a table of the same prefix, as a table has just one. A different prefix
  // turns the call into a replacement.
  if (known && !replace && known->prefix() != table.prefix()) {
    qWarning().noquote()
        << QStringLiteral(
               "WARNING. Attempting to append metadata with different prefix, will be overwritten: "
               "'%1' -> '%2'")
               .arg(known->prefix(), table.prefix());
    replace = true;
  }
  if (known && !replace) {
    for (const auto& [name, classInfo] : table.entries()) known->add(name, *classInfo);
  } else {
    // The caller's table is copied. A replaced table stays in tables_, and its old prefix still
    // leads to it if the new prefix differs.
    known = tables_.emplace_back(std::make_shared<NamespaceTable>(table)).get();
    byUri_[table.uri()] = byPrefix_[table.prefix()] = known;
  }
  // The last name wins: a class entered as "A" and then "B" is written as "B". Aliases are
  // skipped, so they are never written.
  for (const auto& [name, classInfo] : table.entries())
    if (!name.startsWith(QLatin1Char('!'))) nodes_[classInfo] = {table.prefix(), name};
}

// Replaced tables are passed over, since their address now leads to another one. A class with two
// names is listed twice.
std::vector<const ClassInfo*> MarshallingMetadataRegistry::enumClasses() const {
  std::vector<const ClassInfo*> classes;
  for (const auto& table : tables_)
    if (byUri_.value(table->uri()) == table.get())
      for (const auto& entry : table->entries()) classes.push_back(entry.second);
  return classes;
}

}  // namespace sarvik
