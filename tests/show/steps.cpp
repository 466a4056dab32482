/*
 * Runs textual steps of the form NAME=ARGUMENT against a Rig. runStep takes the name before the
 * first equals sign, finds its function in a table and hands it the rest. The functions turn that
 * text into numbers, places or member paths, act on the rig and throw Error on input they cannot
 * use. What a step changes stays in the rig, so the order of steps matters.
 */
#include "show/steps.h"

#include <QFile>
#include <cstdio>

#include "kvml/markup/text_values.h"
#include "platform/fake_files.h"

namespace sarvik {

namespace {

// Empty pieces count too, because split keeps them: "5," is two pieces and so is refused where one
// number is wanted.
std::vector<double> numbersOf(const QString& text, qsizetype count) {
  const QStringList pieces = text.split(u',');
  if (pieces.size() != count || !std::ranges::all_of(pieces, isStrictNumber))
    throw Error(QStringLiteral("'%1' is not %2 number(s)").arg(text).arg(count));
  std::vector<double> numbers;
  for (const QString& piece : pieces) numbers.push_back(piece.toDouble());
  return numbers;
}

// A visible node inside a hidden parent is not showing, and neither is one that hangs on no stage.
bool isShowing(const Node& node) {
  for (const Node* part = &node; part; part = part->parent())
    if (!part->visible()) return false;
  return node.stage();
}

// A comma decides: "10,20" is a point, while text without one names a node whose centre is taken.
QPointF pointOf(Rig& rig, const QString& place) {
  if (place.contains(u',')) {
    const auto at = numbersOf(place, 2);
    return {at[0], at[1]};
  }
  const Node& node = rig.find<Node>(place);
  if (!isShowing(node)) throw Error(QStringLiteral("'%1' is hidden").arg(place));
  return Rig::centerOf(node);
}

void tapStep(Rig& rig, const QString& place) {
  const QPointF at = pointOf(rig, place);
  if (!QRectF(QPointF(), rig.stage().ownSize()).contains(at))
    throw Error(QStringLiteral("'%1' is off the screen").arg(place));
  rig.tap(at);
}

void holdStep(Rig& rig, const QString& place) {
  const auto numbers = numbersOf(place, 2);
  rig.touch(TouchPoint::State::Pressed, {numbers[0], numbers[1]});
  rig.wait(1000);
  rig.touch(TouchPoint::State::Released, {numbers[0], numbers[1]});
  rig.wait(100);
}

void dragStep(Rig& rig, const QString& way) {
  const auto at = numbersOf(way, 4);
  rig.drag({at[0], at[1]}, {at[2], at[3]});
}

// The text is read as an attribute of a document is.
void setStep(Rig& rig, const QString& assignment) {
  // Only the first equals sign separates, so "a.label=x=1" sets a.label to "x=1".
  const QString path = assignment.section(u'=', 0, 0), text = assignment.section(u'=', 1);
  if (!assignment.contains(u'=') || !path.contains(u'.'))
    throw Error(QStringLiteral("'%1' is not ID.member=TEXT").arg(assignment));
  // The last dot splits off the member: "a.b.width" finds "a.b" and sets its width.
  Object& object = rig.find<Object>(path.section(u'.', 0, -2));
  const Name name = path.section(u'.', -1);
  const ClassInfo& type = object.classInfo();
  auto* styled = dynamic_cast<IStyleClient*>(&object);
  // Writable properties go first, then styles, then members without a known type. A read-only
  // property falls through to the later two.
  if (const Property* property = type.property(name); property && property->write) {
    if (!property->choices.isEmpty() && !property->choices.contains(text))
      throw Error(QStringLiteral("'%1' is one of: %2").arg(path, property->choices.join(", ")));
    // "50%" becomes "50" on the proxy property.
    if (property->percentProxy && text.endsWith(u'%'))
      object.set(property->percentProxy, text.chopped(1));
    else
      object.set(name, propertyFromText(type, *property, text));
  } else if (styled && type.style(name)) {
    styled->setStyle(name, styleFromText(type.style(name)->type, text));
  } else if (!object.hasMember(name) || !object.set(name, untypedFromText(text))) {
    throw Error(QStringLiteral("'%1' cannot be set").arg(path));
  }
  rig.wait(100);
}

void printStep(Rig& rig, const QString& path) {
  const QString text = rig.read(path).toText().replace(u'\n', QLatin1String("\\n"));
  std::printf("%s = %s\n", qUtf8Printable(path), qUtf8Printable(text));
  std::fflush(stdout);
}

void pictureStep(Rig& rig, const QString& name) {
  if (!rig.picture().save(name)) throw Error(QStringLiteral("'%1' cannot be written").arg(name));
}

void writeFile(const QString& name, const QByteArray& bytes) {
  QFile file(name);
  // write may only fill a buffer, so a full disk can show itself as late as flush.
  if (!file.open(QFile::WriteOnly) || file.write(bytes) != bytes.size() || !file.flush())
    throw Error(QStringLiteral("'%1' cannot be written").arg(name));
}

void saveStep(Rig& rig, const QString& name) {
  writeFile(name, rig.save().toUtf8());
}

void downloadStep(Rig&, const QString& name) {
  const auto& saved = dynamic_cast<FakeFiles&>(Files::instance()).saved;
  if (saved.empty()) throw Error(QStringLiteral("No file was offered"));
  writeFile(name, saved.back().bytes);
}

}  // namespace

void runStep(Rig& rig, const QString& step) {
  static const QHash<QString, void (*)(Rig&, const QString&)> steps{
      {"wait", [](Rig& rig, const QString& time) { rig.wait(numbersOf(time, 1)[0]); }},
      {"tap", tapStep},
      {"hold", holdStep},
      {"drag", dragStep},
      {"type", [](Rig& rig, const QString& text) { rig.type(text); }},
      {"set", setStep},
      {"print", printStep},
      {"picture", pictureStep},
      {"save", saveStep},
      {"download", downloadStep}};
  // An unknown name yields a null function. "tap" alone does find one, hence the second test for
  // the equals sign.
  const auto run = steps.value(step.section(u'=', 0, 0));
  if (!run || !step.contains(u'=')) throw Error(QStringLiteral("'%1' is no step").arg(step));
  run(rig, step.section(u'=', 1));
}

}  // namespace sarvik
