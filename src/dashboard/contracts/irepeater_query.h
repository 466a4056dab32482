#pragma once

#include <QString>
#include <cstdint>

namespace sarvik {

class ClassInfo;
class ISarvikRepeater;

// Fetches the rows of a repeater and writes them into its `data`, each with its position in "indexNumber".
// One fetch runs at a time; one that is forced meanwhile follows it.
class ISarvikRepeaterQuery {
 public:
  static const ClassInfo& staticClass();
  virtual ~ISarvikRepeaterQuery() = default;

  virtual QString queryString() const = 0;
  virtual void setQueryString(const QString& query) = 0;
  virtual QString bqlString() const = 0;  // runs under the node instead of listing its children
  virtual void setBqlString(const QString& query) = 0;
  virtual bool hasBqlString() const = 0;  // whether this kind of query has such a text

  // Set by the repeater itself; a new one is served at once.
  virtual ISarvikRepeater* repeater() const = 0;
  virtual void setRepeater(ISarvikRepeater* repeater) = 0;
  // Seconds on the shared timer of that period; 0: only when asked.
  virtual uint32_t pollInterval() const = 0;
  virtual void setPollInterval(uint32_t seconds) = 0;
  virtual bool update() const = 0;
  virtual void setUpdate(bool now) = 0;  // true polls at once; it is false again on the next frame
  virtual bool poll() = 0;               // true ends the polling: there is no repeater
};

}  // namespace sarvik
