/*
 * Holds XmlView to the behaviour of Xml: for each document both must accept or both refuse, and
 * then agree on name, text and children. Further tests cover searching, views that found nothing,
 * and attributes.
 */
#include "core/xml_view.h"

#include <gtest/gtest.h>

namespace sarvik {
namespace {

TEST(XmlView, ReadsWhatXmlReads) {
  // The document with a zero byte passes its length of 10, because a plain literal would end at
  // the zero.
  const QByteArray documents[] = {
      "<a><b>1</b><b> two &amp; &#x33; </b><c/></a>",
      "\xEF\xBB\xBF<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<a x='>' y=\"&lt;\" ><b ></b ></a>\n",
      "<?xml version='1.0' encoding='ISO-8859-1'?><a><b>gr\xFC\xDF</b></a>",
      "<!DOCTYPE a><a/>",
      "<!-- x --><a><!-- <b> --><b><![CDATA[</b>]]> x</b><?p?></a>",
      "<n:a xmlns:n='one'><n:b>1</n:b></n:a>",
      "<a><b></a></b>",
      "<a><b></bb></a>",
      "<a>&nbsp;</a>",
      "<a>&#;</a>",
      "<a b='&#0;'/>",
      "<a>&#x110000;</a>",
      QByteArray("<a b='\0'/>", 10),
      "<a-long-name></a",
      "<a b></a>",
      "<a b='<'/>",
      "<a/><a/>",
      "<a",
      "<a></a",
      "<a><![CDATA[</a>",
      "text",
      "",
  };
  for (const QByteArray& document : documents) {
    Ref<Xml> expected;
    // A refusal leaves expected null, which is then compared with the view's own conversion to
    // bool.
    try {
      expected = Xml::parse(document);
    } catch (const std::exception&) {
    }
    const XmlView read = XmlView::parse(document);
    ASSERT_EQ(bool(read), bool(expected)) << document.data();
    if (!read) continue;
    const std::vector<XmlView> children = read.children();
    ASSERT_EQ(children.size(), expected->elements().size()) << document.data();
    EXPECT_EQ(read.name(), expected->name());
    // The view trims its text and Xml does not, hence the trimmed() on this side.
    EXPECT_EQ(read.text(), expected->content().trimmed()) << document.data();
    for (size_t i = 0; i < children.size(); ++i)
      EXPECT_EQ(children[i].text(), expected->elements()[i]->content().trimmed()) << document.data();
  }
}

TEST(XmlView, FindsElementsBelowAndLeavesTheDocument) {
  const XmlView root = XmlView::parse("<t><r><c>1</c><d><c>2</c></d><c>3</c></r><r/><c>4</c></t>");
  const XmlView row = root.child("r");
  // child() counts direct children alone: the c inside d is passed over, so index 1 is "3".
  // findAll() below goes deeper and finds three.
  EXPECT_EQ(row.child("c", 1).text(), "3");
  EXPECT_EQ(row.find("d").copy().find("c").text(), "2");
  EXPECT_EQ(row.findAll("c").size(), 3u);
  EXPECT_EQ(row.toXml()->toMarkup(), "<r><c>1</c><d><c>2</c></d><c>3</c></r>");
  // The second r is empty, so this gives a view of nothing, on which further calls return empty
  // results.
  const XmlView none = root.child("r", 1).child("c");
  EXPECT_FALSE(none);
  EXPECT_EQ(none.find("c").text(), "");
  EXPECT_TRUE(none.children().empty());
}

TEST(XmlView, ReadsAttributes) {
  const XmlView element = XmlView::parse("<a b='x &amp; \"y\"' n:c=\"'&#x33;\" d=''><e b='no'/></a>");
  // The prefix is left out of the name: "c" finds n:c, but "n" finds nothing. "e" is a child
  // element, not an attribute.
  const std::pair<const char*, const char*> attributes[] = {
      {"b", "x & \"y\""}, {"c", "'3"}, {"d", ""}, {"e", ""}, {"n", ""}};
  for (const auto& [name, value] : attributes) EXPECT_EQ(element.attribute(name), value) << name;
}

}  // namespace
}  // namespace sarvik
