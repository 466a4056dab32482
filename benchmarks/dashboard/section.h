#pragma once

#include <map>
#include <string>

namespace sarvik {

// Measures that belong together. Each section stands in a file of its own, enters itself, and runs in a
// process of its own, so that its memory is its own:
//
//   const Section writing("writing", [] { BuildingRig rig; ...; measure::print(...); });
struct Section {
  Section(const char* name, void (*run)()) { all()[name] = run; }

  static std::map<std::string, void (*)()>& all() {
    static std::map<std::string, void (*)()> sections;
    return sections;
  }
};

}  // namespace sarvik
