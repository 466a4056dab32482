#pragma once

#include <any>
#include <vector>

namespace sarvik {

// What a class or a member declares about itself for those who know the type of the declaration: rooms above
// this one bring their own plain structs, and nobody else needs to know them.
class Features {
 public:
  template <class Feature>
  void add(Feature feature) {
    features_.emplace_back(std::move(feature));
  }

  // The first of that type, or none.
  template <class Feature>
  const Feature* find() const {
    for (const std::any& feature : features_)
      if (const auto* found = std::any_cast<Feature>(&feature)) return found;
    return nullptr;
  }

  template <class Feature>
  std::vector<const Feature*> findAll() const {
    std::vector<const Feature*> all;
    for (const std::any& feature : features_)
      if (const auto* found = std::any_cast<Feature>(&feature)) all.push_back(found);
    return all;
  }

 private:
  std::vector<std::any> features_;
};

}  // namespace sarvik
