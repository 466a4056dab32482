#pragma once

#include <QHash>

#include "connectors/skyspark/zinc_meta.h"

namespace sarvik {

// A record of the server, and a row of each grid that shows it. Sends "valueUpdated" when it was read anew,
// and "lastHisUpdated" after each answer about its history.
class SRecord : public Object {
  KV_OBJECT(SRecord)

 public:
  ~SRecord() override;

  // A cell is its value, or an SMeta around it where something was written behind the value.
  ZincTags& cells() { return cells_; }
  const ZincTags& cells() const { return cells_; }
  const QString& host() const { return host_; }  // null outside a registry
  bool inited() const { return inited_; }        // filled from a row
  void setInited() { inited_ = true; }

  const IZincData* getProp(Name tag) const;  // the value of its cell
  QString getPropString(Name tag) const;     // "" without one
  QString getRefDisplay(Name tag) const;     // null unless it holds a ref with a display text
  QString getId() const;
  bool isPoint() const { return getProp("point"_n) == SMarker::val().get(); }
  QString getDisp() const;
  void mergeRecord(const SRecord& other);

  void loadSelf(bool force = false);
  void loadLastValue();                                       // of today's history
  const QString& getLastValue() const { return lastValue_; }  // null without one

 private:
  friend class RecordMananger;

  ZincTags cells_;
  QString host_;
  QString keptAs_;  // its id in the registry
  QString lastValue_;
  bool inited_ = false;
};

// One record for each id of a host, for as long as somebody holds it.
class RecordMananger {
 public:
  static RecordMananger& getInstance(const QString& host);

  Ref<SRecord> addRecord(const QString& id, SRecord& record);  // the kept one, after it has taken the tags
  SRecord* getRecord(const QString& id) const { return records_.value(id); }
  Ref<SRecord> getOrCreateRecord(const QString& id);

 private:
  friend class SRecord;
  explicit RecordMananger(const QString& host) : host_(host) {}

  const QString host_;
  QHash<QString, SRecord*> records_;
};

struct SGrid {
  explicit SGrid(const QString& host = {}, const QString& text = {});  // reads a text that is not empty

  QString host;  // whose registry the rows are entered in; may be empty
  QString raw;
  QString error;  // null without one
  SMeta meta;
  std::vector<SMeta> cols;
  std::vector<Ref<SRecord>> rows;
};

}  // namespace sarvik
