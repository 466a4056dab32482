#pragma once

#include <QHash>
#include <memory>

#include "core/class_info.h"

namespace sarvik {

// The elements of one document namespace. A name that begins with "!" is an alias: it is read and never
// written.
class NamespaceTable {
 public:
  using Entry = std::pair<QString, const ClassInfo*>;

  NamespaceTable(const QString& prefix, const QString& uri) : prefix_(prefix), uri_(uri) {}
  // All that registered classes say of themselves with `.element(prefix, name)`.
  static NamespaceTable ofRegisteredClasses(const QString& prefix, const QString& uri);

  const QString& prefix() const { return prefix_; }
  const QString& uri() const { return uri_; }
  const std::vector<Entry>& entries() const { return entries_; }
  void add(const QString& element, const ClassInfo& classInfo);  // replaces an entry of that name
  const ClassInfo* find(const QString& element) const;           // also by alias; none when unknown

 private:
  QString prefix_;
  QString uri_;
  std::vector<Entry> entries_;
  QHash<QString, size_t> positions_;
};

// Where a class is written.
struct NodeMetadata {
  QString namespacePrefix;
  QString nodeName;
};

// Which class an element of a document stands for, and back. It begins with the standard table, prefix "mx".
class MarshallingMetadataRegistry {
 public:
  static constexpr int unknownElement = 2131;  // the number of getClass's errors, which readers test

  static MarshallingMetadataRegistry& instance();
  MarshallingMetadataRegistry();

  // Elements are found by namespace and name; the prefix that a document uses plays no part.
  const ClassInfo& getClass(const QString& uri, const QString& element) const;
  const ClassInfo* findClass(const QString& uri, const QString& element) const;  // none when unknown
  const NamespaceTable& getMetadataFromNamespacePrefix(const QString& prefix) const;
  const NodeMetadata& getNodeMetadata(const ClassInfo& classInfo) const;

  // The table registered last says where a class is written. Without `replace` the entries join those of an
  // earlier table of the same namespace and prefix.
  void registerSingleNamespaceMarshallingMetadata(const NamespaceTable& table, bool replace = true);
  // All classes that name the prefix. Documents may carry any of the addresses; the first is written.
  void registerClasses(const QString& prefix, const QStringList& uris);
  const std::vector<std::shared_ptr<NamespaceTable>>& tables() const { return tables_; }
  std::vector<const ClassInfo*> enumClasses() const;  // one an entry, in order of registration

 private:
  const NamespaceTable* tableOf(const QString& uri) const;

  std::vector<std::shared_ptr<NamespaceTable>> tables_;
  QHash<QString, NamespaceTable*> byUri_;
  QHash<QString, NamespaceTable*> byPrefix_;
  QHash<const ClassInfo*, NodeMetadata> nodes_;
  QHash<QString, QString> aliases_;
};

}  // namespace sarvik
