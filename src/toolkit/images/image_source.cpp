/*
 * Turns a source value into a node and keeps the built-in pictures by name. makeImageNode passes a
 * node through, wraps text or picture data in an Image, and asks a factory for the rest. Built-in
 * bytes wait in builtIns until builtInImage needs them.
 */
#include "toolkit/images/image_source.h"

#include "core/error.h"
#include "core/factory.h"
#include "toolkit/images/image.h"

namespace sarvik {

namespace {

struct BuiltIn {
  QByteArray bytes;
  Ref<ImageData> picture;
};

QHash<QString, BuiltIn>& builtIns() {
  // Made at the first call, so entries can come in before main() in whatever order the files are
  // initialised.
  static auto& images = *new QHash<QString, BuiltIn>;
  return images;
}

}  // namespace

Ref<Node> makeImageNode(const Value& source) {
  if (auto* node = source.as<Node>()) return node;
  if ((source.isText() && !source.toText().isEmpty()) || source.as<ImageData>()) {
    auto image = make<Image>();
    image->setSource(source);
    return image;
  }
  const Ref<IFactory> factory = toFactory(source);
  const Ref<Object> made = factory ? factory->newInstance() : Ref<Object>();
  return dynamic_cast<Node*>(made.get());
}

bool refusesImageSource(const Component& host, const Value& source) {
  const auto* node = source.as<Node>();
  if (!node || host.canHold(*node)) return false;
  reportError(node, QStringLiteral("cannot be shown inside itself"));
  return true;
}

bool addBuiltInImage(const QString& name, const QByteArray& bytes) {
  builtIns().insert(name, {bytes, nullptr});
  return true;
}

Ref<ImageData> builtInImage(const QString& name) {
  const auto found = builtIns().find(name);
  if (found == builtIns().end()) return nullptr;
  // Bytes that fail to decode leave this null and are tried again at each call.
  if (!found->picture) found->picture = ImageData::decode(found->bytes);
  return found->picture;
}

}  // namespace sarvik
