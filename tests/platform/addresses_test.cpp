/*
 * Checks which characters four ways of escaping leave as they are, that each can be undone, and
 * what becomes of broken escapes.
 */
#include "platform/addresses.h"

#include <gtest/gtest.h>

namespace sarvik {
namespace {

TEST(Addresses, EscapingsDifferInWhatStays) {
  const QString text = QStringLiteral("aZ09-_.!~*'();/?:@&=+$,# %\"é€😀");
  EXPECT_EQ(escapeComponent(text),
            "aZ09-_.!~*'()%3B%2F%3F%3A%40%26%3D%2B%24%2C%23%20%25%22%C3%A9%E2%82%AC%F0%9F%98%80");
  EXPECT_EQ(escapeRfc3986(text),
            "aZ09-_.%21~%2A%27%28%29%3B%2F%3F%3A%40%26%3D%2B%24%2C%23%20%25%22%C3%A9%E2%82%AC%F0%9F%98%80");
  EXPECT_EQ(escapeAddress(text), "aZ09-_.!~*'();/?:@&=+$,#%20%25%22%C3%A9%E2%82%AC%F0%9F%98%80");
  // Up to U+00FF a character becomes one byte, é as %E9; beyond that each UTF-16 unit is written,
  // so the emoji gives two.
  EXPECT_EQ(escapeLegacy(text),
            "aZ09-_.%21%7E*%27%28%29%3B/%3F%3A@%26%3D+%24%2C%23%20%25%22%E9%u20AC%uD83D%uDE00");

  EXPECT_EQ(unescapeComponent(escapeComponent(text)), text);
  EXPECT_EQ(unescapeComponent(escapeRfc3986(text)), text);
  EXPECT_EQ(unescapeAddress(escapeAddress(text)), text);
  EXPECT_EQ(unescapeLegacy(escapeLegacy(text)), text);
  EXPECT_EQ(unescapeAddress("a%2Fb%20c%23"), "a%2Fb c%23");
}

TEST(Addresses, MalformedEscapes) {
  // Besides cut and non-hex escapes these are bytes that UTF-8 forbids: an overlong form (C0 80),
  // a surrogate (ED A0 80) and a value past U+10FFFF (F5).
  for (const char* text :
       {"%", "%4", "%zz", "%E9", "%C3x", "%C3%28", "%C0%80", "%ED%A0%80", "%F5%80%80%80", "%80"}) {
    EXPECT_TRUE(unescapeComponent(text).isNull()) << text;
    EXPECT_TRUE(unescapeAddress(text).isNull()) << text;
  }
  EXPECT_FALSE(unescapeComponent("").isNull());
  // What is no whole escape stays as text, and reading goes on behind it.
  EXPECT_EQ(unescapeLegacy("%%41%u004%u0042%4"), "%A%u004B%4");
}

}  // namespace
}  // namespace sarvik
