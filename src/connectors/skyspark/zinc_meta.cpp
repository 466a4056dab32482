#include "connectors/skyspark/zinc_meta.h"

namespace sarvik {

const IZincData* ZincTags::find(Name name) const {
  const auto found = std::ranges::find(tags_, name, &std::pair<Name, ZincValue>::first);
  return found == tags_.end() ? nullptr : found->second.get();
}

void ZincTags::set(Name name, ZincValue value) {
  const auto found = std::ranges::find(tags_, name, &std::pair<Name, ZincValue>::first);
  if (found == tags_.end())
    tags_.emplace_back(name, std::move(value));
  else
    found->second = std::move(value);
}

void ZincTags::remove(Name name) {
  std::erase_if(tags_, [name](const auto& tag) { return tag.first == name; });
}

QString SMeta::disp() const {
  if (auto* dis = dynamic_cast<const SStr*>(tags.find("dis"_n))) return dis->raw;
  if (!display.isNull()) return display;
  if (subject) return subject->disp();
  return name ? name.text() : QString();
}

QString SMeta::toString() const {
  if (subject) return subject->toString();
  return name ? name.text() : QStringLiteral("");
}

QString SMeta::toZinc() const {
  if (!subject) return QStringLiteral("");
  QString text = subject->toZinc();
  if (!display.isNull()) text += u' ' + SStr::escape(display);
  for (const auto& [tag, value] : tags) text += u' ' + tag.text() + u':' + value->toZinc();
  return text;
}

}  // namespace sarvik
