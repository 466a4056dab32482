/*
 * Builds item renderers from markup and keeps the returned ones for use again. newInstance()
 * prefers a cached renderer to building one, and release() puts renderers into a hidden component
 * in the owner's stage container, which all factories below that stage share. Since they share it,
 * renderers are matched by the markup they were built from, and clearCache() first checks whether
 * another factory still has a claim. That check relies on setOwner() and the destructor keeping
 * the set of factories in use up to date.
 */
#include "canvas/repeaters/item_renderer_class_factory.h"

#include <algorithm>
#include <unordered_set>

#include "canvas/properties/property_values.h"
#include "core/class_info.h"
#include "core/error.h"
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/contracts/ineed_clear.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "dashboard/walks/parent_search.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(SarvikItemRendererClassFactory, IFactory, "com.tolvane.sarvik.components.chartHelpers")
    .property("owner", &SarvikItemRendererClassFactory::owner, &SarvikItemRendererClassFactory::setOwner)
    .transient()
    .property("kvml", &SarvikItemRendererClassFactory::kvml, &SarvikItemRendererClassFactory::setKvml)
    .property("cache", &SarvikItemRendererClassFactory::cache);

// Keeps renderers on the stage, where they do not clear themselves, without showing them.
class ItemRendererCache : public Component {
 public:
  ItemRendererCache() {
    setName(SarvikItemRendererClassFactory::ITEM_RENDERER_CACHE);
    setShown(*this, false);
  }

  const NodeList& renderers() const { return children_.content; }  // oldest first
  void keep(Node& renderer) { insertChild(children_.content, &renderer, -1); }
  void drop(size_t index) { takeChild(children_.content, int(index)); }

 private:
  void giveUp(Node* child) override {
    // The child must be one of renderers(), since its position there is what drop() needs.
    drop(size_t(std::ranges::find(renderers(), child, &Ref<Node>::get) - renderers().begin()));
  }
};

namespace {

// Those that have an owner.
std::unordered_set<const SarvikItemRendererClassFactory*>& factoriesInUse() {
  // Never destroyed, so that factories which end during the shutdown of the program can still take
  // themselves out.
  static auto& factories = *new std::unordered_set<const SarvikItemRendererClassFactory*>;
  return factories;
}

// What each renderer was built from; its factory may have other markup by now.
WeakTable<QString>& rendererMarkups() {
  static auto& markups = *new WeakTable<QString>;
  return markups;
}

bool isBuiltFrom(const Node& renderer, const QString& markup) {
  // A renderer that build() did not make has no entry and matches no markup.
  const QString* own = rendererMarkups().find(&renderer);
  return own && *own == markup;
}

IFactory* factoryOf(const Node& renderer) {
  const auto* child = dynamic_cast<const IRepeaterChildRenderer*>(&renderer);
  return child ? child->factory() : nullptr;
}

bool wasCleared(const Node& renderer) {
  const auto* clearable = dynamic_cast<const INeedClear*>(&renderer);
  return clearable && clearable->isClean();
}

}  // namespace

SarvikItemRendererClassFactory::SarvikItemRendererClassFactory(Object* owner, const QString& markup)
    : kvml_(markup) {
  setOwner(owner);
}

SarvikItemRendererClassFactory::~SarvikItemRendererClassFactory() {
  // The cache is left alone here; what waits in it can serve another factory with the same markup.
  factoriesInUse().erase(this);
}

void SarvikItemRendererClassFactory::setOwner(Object* owner) {
  if (owner) {
    factoriesInUse().insert(this);
  } else {
    // Must come before owner_ changes, as the cache is found by way of the old owner.
    clearCache();
    factoriesInUse().erase(this);
  }
  owner_ = owner;
}

void SarvikItemRendererClassFactory::setKvml(const QString& markup) {
  kvml_ = markup;
  // The parsed form belongs to the old markup; build() makes a new one when it is next needed.
  parsed_.reset();
  clearCache();
}

// --- making ---

Ref<Object> SarvikItemRendererClassFactory::newInstance() {
  Ref<Node> renderer = getCachedInstance();
  if (!renderer) renderer = build();
  // A cached renderer may come from another factory with the same markup. ContainerRepeater
  // removes children that don't name its own factory.
  if (auto* child = dynamic_cast<IRepeaterChildRenderer*>(renderer.get())) child->setFactory(this);
  auto* inner = dynamic_cast<IModelContainer*>(renderer.get());
  // Done for cached renderers too, whose shared properties still have the values from their last
  // use.
  if (auto* outer = inner ? findParentOfType<IModelContainer>(owner_) : nullptr)
    ModelContainerUtil::synchronizeDynamicProperties(*outer, *inner);
  return renderer;
}

Ref<Node> SarvikItemRendererClassFactory::build() {
  buildError_ = QString();
  try {
    // Parsed once and then reused. It stands inside the try so that an error in the markup ends up
    // in buildError_ as well; parsed_ then stays empty, and the next call parses again.
    if (!parsed_) parsed_.emplace(kvml_);
    const Ref<Node> renderer = SarvikClipboard::instance().duplicateContainer(*parsed_);
    if (renderer) rendererMarkups()[renderer] = kvml_;
    return renderer;
  } catch (const Error& error) {
    buildError_ = error.text();
    return nullptr;
  }
}

// --- the cache ---

// It is looked for each time: the owner may have been built on one stage and be shown on another.
ItemRendererCache* SarvikItemRendererClassFactory::findCache() const {
  const auto* stage = findParentOfType<StageContainer>(owner_);
  return stage ? dynamic_cast<ItemRendererCache*>(stage->getChildByName("itemRendererCache"_n.text()))
               : nullptr;
}

Component* SarvikItemRendererClassFactory::cache() const {
  return findCache();
}

void SarvikItemRendererClassFactory::release(Object* renderer) {
  auto* node = dynamic_cast<Node*>(renderer);
  auto* stage = findParentOfType<StageContainer>(owner_);
  // Without a stage there is no place for a cache, and a cleared renderer would be dropped by
  // getCachedInstance() anyway.
  if (!stage || !node || wasCleared(*node)) return;
  if (!dynamic_cast<IRepeaterChildRenderer*>(node)) return;  // it would never be taken out again
  ItemRendererCache* cache = findCache();
  if (!cache) cache = stage->add(make<ItemRendererCache>());
  cache->keep(*node);
}

Ref<Node> SarvikItemRendererClassFactory::getCachedInstance() {
  const Ref<ItemRendererCache> cache = findCache();
  for (size_t index = 0; cache && index < cache->renderers().size();) {
    // A Ref of its own, not a reference into the list, because drop() takes the entry away.
    Ref<Node> renderer = cache->renderers()[index];
    if (!isBuiltFrom(*renderer, kvml_)) {
      ++index;
      continue;
    }
    // The index stays where it is after a drop, as the next renderer moves into that place.
    // Cleared ones are lost on the way: with A cleared and B usable, both of this markup, A is
    // dropped and B returned.
    cache->drop(index);
    if (!wasCleared(*renderer)) return renderer;
  }
  return nullptr;
}

bool SarvikItemRendererClassFactory::hasTwin() const {
  const ItemRendererCache* cache = findCache();
  return std::ranges::any_of(factoriesInUse(), [&](const SarvikItemRendererClassFactory* other) {
    // Having the same markup is not enough: a factory under another stage uses another cache and
    // has no claim on this one.
    return other != this && other->kvml_ == kvml_ && other->findCache() == cache;
  });
}

void SarvikItemRendererClassFactory::clearCache() {
  const Ref<ItemRendererCache> cache = findCache();
  if (!cache) return;
  // Renderers that this factory made from earlier markup are meant as well, hence the two
  // conditions.
  const auto isMeant = [this](const Ref<Node>& renderer) {
    return factoryOf(*renderer) == this || isBuiltFrom(*renderer, kvml_);
  };
  const auto isAnothers = [&](const Ref<Node>& renderer) {
    return isMeant(renderer) && factoryOf(*renderer) && factoryOf(*renderer) != this;
  };
  const auto& renderers = cache->renderers();
  // All or nothing: a single matching renderer that names another factory, or a twin that could
  // still use them, keeps every one in the cache.
  if (std::ranges::none_of(renderers, isMeant) || std::ranges::any_of(renderers, isAnothers) || hasTwin())
    return;
  // Backwards, because renderers is the live list and shrinks with each drop.
  for (size_t index = renderers.size(); index-- > 0;)
    if (isMeant(renderers[index])) cache->drop(index);
}

}  // namespace sarvik
