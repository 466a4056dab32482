#pragma once

#include "core/weak_table.h"
#include "kvml/markup/kvml_component_descriptor.h"

namespace sarvik {

// A container that creates the content of its children when they are first shown.
class IKVMLCreationPolicy {
 public:
  using Pending = WeakTable<Ref<KVMLComponentDescriptor>>;

  static const ClassInfo& staticClass();
  virtual ~IKVMLCreationPolicy() = default;

  virtual QString kvCreationPolicy() const = 0;  // "auto": late
  virtual void setKvCreationPolicy(const QString& policy) = 0;
  // Children whose content is still to come. The document fills it; take an entry out and give it to the
  // runtime's createContentOf().
  virtual Pending& childDescriptorsMap() = 0;
  virtual void createAllChildren() = 0;
};

// While it lives, no container creates anything late.
class CreateAtOnce {
 public:
  CreateAtOnce() { ++depth_; }
  ~CreateAtOnce() { --depth_; }
  CreateAtOnce(const CreateAtOnce&) = delete;
  static bool isActive() { return depth_ > 0; }

 private:
  static inline int depth_ = 0;
};

// A container that says itself whether writers write its children.
class IKVMLShouldSerializeChildren {
 public:
  static const ClassInfo& staticClass();
  virtual ~IKVMLShouldSerializeChildren() = default;
  virtual bool shouldSerializeChildren() const = 0;
};

}  // namespace sarvik
