#pragma once

#include "core/record.h"

namespace sarvik {

class ISarvikStageContainer;

// At the start of each login these write SarvikSettings for one type of server and prepare the stage. What a
// type has no opinion on stays as an earlier login left it.

// For stations, and for every type that is not known.
class RazorudApiInitializer {
 public:
  virtual ~RazorudApiInitializer() = default;
  virtual void initSarvikSettings(const QString& host);
  // `parameters`: those that a page around the program started it with.
  virtual void initHost(ISarvikStageContainer& /*stage*/, Record& /*parameters*/) {}
};

// Also the base of all whose dashboards are plain files.
class SalesforceApiInitializer : public RazorudApiInitializer {
 public:
  void initSarvikSettings(const QString& host) override;
  void initHost(ISarvikStageContainer& stage, Record& parameters) override;
};

class SkysparkApiInitializer : public SalesforceApiInitializer {
 public:
  void initSarvikSettings(const QString& host) override;
};

class PhpApiInitializer : public SalesforceApiInitializer {
 public:
  void initSarvikSettings(const QString& host) override;
};

class WebCtrlApiInitializer : public PhpApiInitializer {
 public:
  void initSarvikSettings(const QString& host) override;
};

class EEMMultApiInitializer : public SalesforceApiInitializer {
 public:
  void initSarvikSettings(const QString& host) override;
  void initHost(ISarvikStageContainer& stage, Record& parameters) override;
  static void registerApi(const QString& host);
};

}  // namespace sarvik
