/*
 * Writes the way from a container to an object as text, and follows such a text back to an object.
 * segmentOf() and step() are counterparts: a form of segment that one writes, the other has to
 * read.
 */
#include "dashboard/walks/object_path.h"

#include "dashboard/walks/object_walk.h"
#include "kvml/ikvml_runtime.h"
#include "kvml/internal_document.h"
#include "runtime/objects/list_items.h"
#include "toolkit/node.h"

namespace sarvik::ModelContainerUtil {

static QString segmentOf(const Object& object, const ObjectWalk::Way& way) {
  if (way.index >= 0) return QStringLiteral("[%1]").arg(way.index);
  const auto* stage = dynamic_cast<IKVMLStageContainer*>(way.holder);
  if (way.member || !stage) return way.member.text();
  return Name(stage->runtime()->internalDocument().idOf(&object)).text();  // step() knows only names
}

QString getInternalObjectPath(Object& container, const Object& target) {
  QStringList path;
  bool isFound = false;
  ObjectWalk walk{.insideOnly = true};
  walk.enter = [&](Object& object, const ObjectWalk::Way& way) {
    if (isFound) return false;
    path += segmentOf(object, way);
    isFound = &object == &target;
    return !isFound;
  };
  // Once the target is found nothing is taken off any more, so the path survives the walk's way
  // back up.
  walk.leave = [&](Object&) {
    if (!isFound) path.removeLast();
  };
  walkObjects(&container, walk);
  // The first segment stands for the container itself and is cut off. A path to the container
  // alone therefore comes out null.
  return isFound && path.size() > 1 ? path.mid(1).join(u'.') : QString();
}

static Value step(const Object& object, const QString& segment) {
  if (!segment.startsWith(u'[')) {
    const Name member = Name::known(segment);
    return member && object.hasMember(member) ? object.get(member) : Value();
  }
  const int index = QStringView(segment).mid(1).chopped(1).toInt();
  const auto* node = dynamic_cast<const Node*>(&object);
  if (!node) return itemAt(&object, index);
  const auto& children = node->children().content;
  return index >= 0 && size_t(index) < children.size() ? Value(children[size_t(index)]) : Value();
}

Value findObjectByPath(const Ref<Object>& root, const QString& path) {
  Value reached = root;
  // After a segment that leads nowhere the value stays undefined through the rest. An empty path
  // splits into one empty segment, so it gives null and not the root.
  for (const QString& segment : path.split(u'.'))
    reached = reached.isObject() && !segment.isEmpty() ? step(*reached.object(), segment) : Value();
  return reached.isUndefined() ? nullptr : reached;
}

}  // namespace sarvik::ModelContainerUtil
