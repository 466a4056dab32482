#pragma once

#include <QHash>

namespace sarvik {

class IContextMenuBuilder;

// The builder of menus for each class, by its qualified name. At first that is the one that its metadata
// names.
class ContextMenuRegistry {
 public:
  static ContextMenuRegistry& instance();

  // The builder must live for as long as it is registered.
  void registerMenuBuilder(const QString& className, const IContextMenuBuilder* builder) {
    changed_.insert(className, builder);
  }
  void unregisterMenuBuilder(const QString& className) { changed_.insert(className, nullptr); }
  const IContextMenuBuilder* getContextMenuBuilder(const QString& className) const;  // or none

 private:
  ContextMenuRegistry() = default;

  QHash<QString, const IContextMenuBuilder*> changed_;
};

}  // namespace sarvik
