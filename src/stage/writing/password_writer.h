#pragma once

#include "core/xml.h"
#include "dashboard/documents/document_password.h"
#include "kvml/markup/marshalling_metadata_registry.h"

namespace sarvik {

// Keeps readable passwords out of one written document. Without a key they are left out, with one notice.
class PasswordWriter {
 public:
  explicit PasswordWriter(const MarshallingMetadataRegistry& registry) : registry_(registry) {}

  // The element has the member that says where the login goes: classes name it before the password.
  void write(Xml& element, const QString& attribute, const QString& password,
             const DocumentPassword::Holder& holder);
  // Renderers and symbols are documents inside a text, to any depth. A text without a readable password stays
  // as it is. Returns whether any changed.
  bool protectInTexts(Xml& root);

 private:
  std::optional<QString> protectedMarkup(const QString& text);  // none when there is nothing to protect
  bool protectMembers(Xml& element);
  const DocumentPassword::Holder* holderOf(const Xml& element, const QString& member) const;

  const MarshallingMetadataRegistry& registry_;
  bool hasToldOfLoss_ = false;
};

}  // namespace sarvik
