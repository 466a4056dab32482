/*
 * Reads the builds of one product from a manifest and sorts them, the latest first. readBuilds
 * picks the entries by `type`, readBuild turns each into a struct, and isLater orders them.
 */
#include "environment/updates/update_build.h"

#include <algorithm>

#include "core/numbers.h"
#include "live/definitions/element_texts.h"
#include "runtime/texts/type_util.h"

namespace sarvik {

static SarvikUpdateBuild readBuild(const Xml& entry) {
  SarvikUpdateBuild build{.version = textToNumber(entry.attribute("version")),
                          .date = SarvikTypeUtil::string2Date(entry.attribute("date"), false),
                          .type = attributeText(entry, "type"),
                          .path = attributeText(entry, "path"),
                          .restartRequired = entry.attribute("restartRequired") == u"true"};
  for (const Xml* record : entry.elements("record")) build.records += textOf(*record);
  return build;
}

// A date or version that can't be read comes last.
static bool isLater(const SarvikUpdateBuild& a, const SarvikUpdateBuild& b) {
  // NaN compares false with everything, which would break the ordering that the sort relies on;
  // minus infinity gives it a fixed place.
  const auto rank = [](double number) {
    return std::isnan(number) ? -std::numeric_limits<double>::infinity() : number;
  };
  // The date decides only between equal versions: of two builds 3.1, the one without a readable
  // date comes second.
  return std::pair(rank(a.version), rank(a.date.time)) > std::pair(rank(b.version), rank(b.date.time));
}

std::vector<SarvikUpdateBuild> readBuilds(const Xml& manifest, const QString& type) {
  std::vector<SarvikUpdateBuild> builds;
  for (const Xml* entry : manifest.elements())
    if (entry->hasAttribute("type") && entry->attribute("type") == type) builds.push_back(readBuild(*entry));
  // Builds equal in both keep the order of the manifest.
  std::ranges::stable_sort(builds, isLater);
  return builds;
}

}  // namespace sarvik
