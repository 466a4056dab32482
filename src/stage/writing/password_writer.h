#pragma once

#include "core/xml.h"
#include "kvml/markup/marshalling_metadata_registry.h"

namespace sarvik {

// Keeps readable passwords out of one written document. Without a key they are left out, with one notice.
class PasswordWriter {
 public:
  explicit PasswordWriter(const MarshallingMetadataRegistry& registry) : registry_(registry) {}

  void write(Xml& element, const QString& attribute, const QString& password);
  // Renderers and symbols are documents inside a text, to any depth. A text without a readable password stays
  // as it is. Returns whether any changed.
  bool protectInTexts(Xml& root);

 private:
  std::optional<QString> protectedMarkup(const QString& text);  // none when there is nothing to protect
  bool protectMembers(Xml& element);
  bool holdsPassword(const Xml& element, const QString& member) const;

  const MarshallingMetadataRegistry& registry_;
  bool hasToldOfLoss_ = false;
};

}  // namespace sarvik
