#include "connectors/skyspark/zinc_record.h"

#include "connectors/skyspark/zinc_loader.h"
#include "connectors/skyspark/zinc_parser.h"
#include "core/class_info.h"
#include "live/contracts/while_alive.h"

namespace sarvik {

KV_REGISTER(SRecord, Object, "").event("valueUpdated").event("lastHisUpdated");

SRecord::~SRecord() {
  if (!keptAs_.isNull()) RecordMananger::getInstance(host_).records_.remove(keptAs_);
}

const IZincData* SRecord::getProp(Name tag) const {
  const IZincData* cell = cells_.find(tag);
  auto* meta = dynamic_cast<const SMeta*>(cell);
  return meta ? meta->subject.get() : cell;
}

QString SRecord::getPropString(Name tag) const {
  const IZincData* cell = cells_.find(tag);
  return cell ? cell->toString() : QStringLiteral("");
}

QString SRecord::getRefDisplay(Name tag) const {
  auto* ref = dynamic_cast<const SRef*>(getProp(tag));
  if (!ref) return {};
  auto* meta = dynamic_cast<const SMeta*>(cells_.find(tag));
  return meta && !meta->display.isNull() ? meta->display : ref->display;
}

QString SRecord::getId() const {
  auto* ref = dynamic_cast<const SRef*>(getProp("id"_n));
  return ref ? ref->raw : QString();
}

QString SRecord::getDisp() const {
  if (auto* dis = dynamic_cast<const SStr*>(getProp("dis"_n))) return dis->raw;
  if (auto* id = dynamic_cast<const SMeta*>(cells_.find("id"_n)); id && !id->display.isNull())
    return id->display;
  auto* ref = dynamic_cast<const SRef*>(getProp("id"_n));
  return ref ? ref->disp() : QStringLiteral("");
}

void SRecord::mergeRecord(const SRecord& other) {
  for (const auto& [tag, cell] : other.cells_) cells_.set(tag, cell);
  if (!other.inited_) return;
  inited_ = true;
  dispatch("valueUpdated"_n);
}

void SRecord::loadSelf(bool force) {
  if (host_.isEmpty()) return;
  if (inited_ && !force) return dispatch("valueUpdated"_n);
  ZincLoader::getInstance(host_).loadGrid("id==" + getId());
}

void SRecord::loadLastValue() {
  auto take = [this](const SGrid& history) {
    if (history.error.isNull())
      lastValue_ = history.rows.empty() ? QString() : history.rows.back()->getPropString("v0"_n);
    dispatch("lastHisUpdated"_n);
  };
  ZincLoader::getInstance(host_).loadGrid("hisRead(" + getId() + ",today)", whileAlive(this, take));
}

RecordMananger& RecordMananger::getInstance(const QString& host) {
  static auto& registries = *new QHash<QString, RecordMananger*>;
  RecordMananger*& registry = registries[host];
  if (!registry) registry = new RecordMananger(host);
  return *registry;
}

Ref<SRecord> RecordMananger::addRecord(const QString& id, SRecord& record) {
  if (const Ref<SRecord> kept = getRecord(id)) {
    kept->mergeRecord(record);
    return kept;
  }
  assert(record.keptAs_.isNull());
  record.host_ = host_;
  record.keptAs_ = id.isNull() ? QStringLiteral("") : id;
  records_.insert(id, &record);
  return &record;
}

Ref<SRecord> RecordMananger::getOrCreateRecord(const QString& id) {
  if (SRecord* kept = getRecord(id)) return kept;
  const auto record = make<SRecord>();
  record->cells().set("id"_n, std::make_shared<SRef>(id));
  return addRecord(id, *record);
}

SGrid::SGrid(const QString& host, const QString& text) : host(host) {
  if (!text.isEmpty()) *this = ZincParser::readGrid(text, host);
}

}  // namespace sarvik
