#pragma once

#include <QStringList>

#include "core/xml.h"

namespace sarvik {

// One published version of the product.
struct SarvikUpdateBuild {
  double version = 0;  // a number: 2.9 is later than 2.10
  Date date{std::numeric_limits<double>::quiet_NaN()};
  QString type;                  // the product that it is for
  QString path;                  // of its archive, behind SarvikSettings::updatePath
  bool restartRequired = false;  // of the station
  QStringList records;           // what is new, a line each
};

// The builds of a manifest for one product, the latest first.
std::vector<SarvikUpdateBuild> readBuilds(const Xml& manifest, const QString& type);

}  // namespace sarvik
