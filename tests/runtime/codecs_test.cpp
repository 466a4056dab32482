/*
 * Compares encoders, parsers and address helpers with literal results, mostly in tables of input
 * and expected output. The Base64 encoder gathers output until it is taken, so the order of calls
 * within its test matters. The CSV and URL functions are called without such an object, and two
 * tests read back what was written.
 */
#include <gtest/gtest.h>

#include "core/list.h"
#include "runtime/texts/base64_encoder.h"
#include "runtime/texts/csv_parser.h"
#include "runtime/texts/url_util.h"

namespace sarvik {
namespace {

TEST(Base64Encoder, EncodesPieceByPiece) {
  // Each call is padded on its own: "ab" and the one character at offset 1 give "YWI=" and "Yw==",
  // not the "YWJj" of a joined "abc". flush() leaves the encoder empty.
  Base64Encoder encoder;
  encoder.encode("ab");
  encoder.encode("xcx", 1, 1);
  EXPECT_EQ(encoder.flush(), "YWI=Yw==");
  EXPECT_EQ(encoder.flush(), "");
  // U+0161 is cut to its low byte 0x61, the letter "a", by encode(), but becomes the bytes C5 A1
  // as UTF-8.
  encoder.encode(QString("\u0161"));
  encoder.encodeUTFBytes(QString("\u0161"));
  EXPECT_EQ(encoder.flush(), "YQ==xaE=") << "one byte a character, or UTF-8";

  encoder.encode(QString(30, 'a'));
  // drain() takes the text but keeps the place in the line. Each 30 bytes make 40 characters, so
  // the break at 76 falls 36 characters into the second piece.
  const QString begin = encoder.drain();
  encoder.encode(QString(30, 'a'));
  EXPECT_EQ((begin + encoder.flush()).indexOf('\n'), 76);
  encoder.insertNewLines = false;
  encoder.encode(QString(300, 'a'));
  EXPECT_FALSE(encoder.flush().contains('\n')) << "a token of one line";
}

TEST(CsvParser, ReadsRowsAndTables) {
  // A final line break opens no new row, but an empty line in between is a row with one empty
  // field. Spaces around fields stay, and text outside the quotes of a quoted field is dropped.
  const struct {
    const char* text;
    CsvTable table;
  } cases[] = {
      {"", {}},
      {"a,b\n", {{"a", "b"}}},
      {"a\n\nb", {{"a"}, {""}, {"b"}}},
      {"a , b\r\nc,", {{"a ", " b"}, {"c", ""}}},
      {"\"x,y\",z", {{"x,y", "z"}}},
      {"\"a \"\"b\"\"\n\",\"\"", {{"a \"b\"\n", ""}}},
      {"no \"yes\" no,1", {{"yes", "1"}}},
  };
  for (const auto& [text, table] : cases) EXPECT_EQ(CsvParser::parseCsv(text), table) << text;
  // Two empty lines divide tables, and those in front open none. A line with just a comma is a row
  // of two empty fields.
  EXPECT_EQ(CsvParser::parseMultiCsv("\n\na,b\n,\n\n\nc"),
            (std::vector<CsvTable>{{{"a", "b"}, {"", ""}}, {{"c"}}}));
}

TEST(CsvParser, ReadsWhatItWrote) {
  // Outer whitespace, quotes, commas and line breaks call for quoting. Types do not survive: 1.5
  // returns as text and null as an empty field.
  const std::vector<std::vector<Value>> rows{{" a", "b\t", "say \"x\"", "1,5", "two\nlines", 1.5, nullptr},
                                             {"", "c"}};
  const QString text = CsvParser::encodeCSV(rows);
  EXPECT_EQ(text, "\" a\",\"b\t\",\"say \"\"x\"\"\",\"1,5\",\"two\nlines\",1.5,\n,c\n");
  EXPECT_EQ(CsvParser::parseCsv(text),
            (CsvTable{{" a", "b\t", "say \"x\"", "1,5", "two\nlines", "1.5", ""}, {"", "c"}}));
}

TEST(URLUtil, TakesAddressesApartAndRebuildsThem) {
  using namespace URLUtil;
  // Port 0 stands for none or one that is not a number. Colons in a path or in IPv6 brackets must
  // not count as the port's.
  const struct {
    const char* url;
    const char* protocol;
    const char* server;
    uint32_t port;
    const char* withPort;
  } cases[] = {
      {"http://host:8080/a:1/b", "http", "host", 8080, "http://host:99/a:1/b"},
      {"http://[fe80::1]:81/x", "http", "[fe80::1]", 81, "http://[fe80::1]:99/x"},
      {"http://host:abc/x", "http", "host", 0, "http://host:99/x"},
      {"https://host/a:1", "https", "host", 0, "https://host:99/a:1"},
      {"http://host", "http", "host", 0, "http://host:99"},
      {"file:///c/x", "file", "", 0, "file://:99/c/x"},
  };
  for (const auto& [url, protocol, server, port, withPort] : cases) {
    EXPECT_EQ(getProtocol(url), protocol) << url;
    EXPECT_EQ(getServerName(url), server) << url;
    EXPECT_EQ(getPort(url), port) << url;
    EXPECT_EQ(replacePort(url, 99), withPort) << url;
  }
  EXPECT_EQ(getServerNameWithPort("http://host:8080/a"), "host:8080");
  EXPECT_FALSE(isHttpURL("HTTP://host"));
  EXPECT_EQ(replaceProtocol("http://http/x", "https"), "https://http/x");
  EXPECT_TRUE(urisEqual("HTTP://Host/x", " http://host/x/ "));
  // A trailing slash is ignored between addresses, yet a null text is not equal to a lone slash.
  EXPECT_FALSE(urisEqual({}, "/"));

  const char* full[][3] = {
      {"http://h/a/b.html", "c.png", "http://h/a/c.png"},   {"http://h/a/b.html", "/c.png", "http://h/c.png"},
      {"http://h/a/b.html", "./c.png", "http://h/a/c.png"}, {"http://h", "c.png", "http://h/c.png"},
      {"http://h", "https://i/c.png", "https://i/c.png"},   {"file:/h", "./c.png", "c.png"}};
  for (const auto& [root, url, expected] : full)
    EXPECT_EQ(getFullURL(root, url), expected) << root << ' ' << url;

  // Without an address the tokens become empty and the port's colon goes too. With one, server and
  // port are filled in but its protocol is not taken over.
  EXPECT_EQ(replaceTokens("http://{server.name}:{server.port}/x"), "http:///x");
  EXPECT_EQ(replaceTokens("http://{server.name}:{server.port}/x", "https://h:81/y"), "http://h:81/x");
}

TEST(URLUtil, KeepsMembersInAText) {
  const auto record = make<Record>();
  record->set("a b", "1;2");
  record->set("on", true);
  record->set("list", make<List>(std::vector<Value>{1.5, "x"}));
  const QString text = URLUtil::objectToString(*record);
  // Semicolons divide members, so one inside a value is escaped. List items are flattened to
  // "list.0" and "list.1", from which reading rebuilds a List.
  EXPECT_EQ(text, "a%20b=1%3B2;on=true;list.0=1.5;list.1=x");
  const auto read = URLUtil::stringToObject(text);
  EXPECT_EQ(read->get("a b").toText(), "1;2");
  EXPECT_TRUE(read->get("on").isBoolean());
  ASSERT_TRUE(read->get("list").as<List>());
  EXPECT_EQ(read->get("list").object()->get("0").toNumber(), 1.5);
}

}  // namespace
}  // namespace sarvik
