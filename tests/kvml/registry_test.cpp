/*
 * Takes one registry through a series of registrations and checks both directions: from namespace
 * and element name to class, and from class to the name it is written with. Each step builds on
 * the one before, so their order matters.
 */
#include <gtest/gtest.h>

#include "core/error.h"
#include "kvml/markup/marshalling_metadata_registry.h"
#include "kvml/test_components.h"

namespace sarvik {

static NamespaceTable table(const char* prefix, const char* uri,
                            std::initializer_list<std::pair<const char*, const ClassInfo*>> entries) {
  NamespaceTable table(prefix, uri);
  for (const auto& [name, info] : entries) table.add(name, *info);
  return table;
}

TEST(NamespaceRegistry, JoinsAndReplacesTables) {
  const ClassInfo& label = TestLabel::staticClass();
  const ClassInfo& canvas = TestCanvas::staticClass();
  const ClassInfo& series = TestSeries::staticClass();
  // A local registry leaves the shared instance, which documents are read with, untouched.
  MarshallingMetadataRegistry registry;
  const auto writtenAs = [&](const ClassInfo& info) {
    const NodeMetadata& node = registry.getNodeMetadata(info);
    return node.namespacePrefix + ":" + node.nodeName;
  };

  registry.registerSingleNamespaceMarshallingMetadata(
      table("a", "urn:a", {{"Label", &label}, {"!Old", &series}}));
  EXPECT_EQ(&registry.getClass("urn:a", "Old"), &series);
  EXPECT_THROW(registry.getNodeMetadata(series), Error);  // an alias is never written

  // With false the table joins what urn:a already has, so Label stays known.
  registry.registerSingleNamespaceMarshallingMetadata(table("a", "urn:a", {{"Canvas", &canvas}}), false);
  EXPECT_EQ(&registry.getClass("urn:a", "Label"), &label);
  EXPECT_EQ(writtenAs(canvas), "a:Canvas");

  // Reading now takes the newer Label, while each class is still written with the prefix it was
  // registered under.
  registry.registerSingleNamespaceMarshallingMetadata(table("b", "urn:a", {{"Label", &series}}), false);
  EXPECT_EQ(&registry.getClass("urn:a", "Label"), &series);
  EXPECT_EQ(writtenAs(series), "b:Label");
  EXPECT_EQ(writtenAs(label), "a:Label");
  EXPECT_TRUE(registry.getMetadataFromNamespacePrefix("a").find("Canvas"));

  // Both namespaces lead to the same classes. The earlier tables are dropped, so urn:a is unknown
  // below.
  registry.registerClasses("test", {"urn:test", "urn:former"});
  EXPECT_EQ(&registry.getClass("urn:former", "Label"), &label);
  try {
    registry.getClass("urn:a", "Canvas");
    FAIL();
  } catch (const Error& error) {
    EXPECT_EQ(error.number(), 2131);
    EXPECT_EQ(error.text(), "Unknown node 'urn:a:Canvas'");
  }
}

}  // namespace sarvik
