/*
 * Exercises the Xml tree by parsing markup, changing nodes and writing them out again. Most checks
 * are round trips: what toMarkup() writes must parse to a tree that writes the same text. The
 * others cover error messages, encodings, ownership of very deep trees and access to attributes
 * and children by name.
 */
#include "core/xml.h"

#include <gtest/gtest.h>

#include "core/error.h"
#include "core/list.h"

namespace sarvik {
namespace {

// Gives the text of the parse error, or a null string when parsing succeeds. A null string starts
// with none of the expected messages, so input that is wrongly accepted fails its case.
QString errorOf(const auto& markup) {
  try {
    Xml::parse(markup);
  } catch (const Error& error) {
    return error.text();
  }
  return {};
}

TEST(Xml, WhatIsWrittenReadsBackTheSame) {
  struct Case {
    const char* markup;
    const char* written;  // null: as it was read
  };
  const Case cases[] = {
      {"<a z=\"1\" b=\"2\" a=\"3\"/>", nullptr},
      {"<a>x<b/>y<![CDATA[<&>]]></a>", nullptr},
      {"<?xml version=\"1.0\"?>\n<a>\n  <!-- note -->\n  <b> x </b>\n</a>", "<a><b> x </b></a>"},
      {"<a t='&quot;&#10;&#9;&lt;'>&amp;&lt;]]&gt;&#13;</a>",
       "<a t=\"&quot;&#10;&#9;&lt;\">&amp;&lt;]]&gt;&#13;</a>"},
      {"<p:a xmlns:p=\"one\" xmlns=\"two\" p:x=\"1\" xml:lang=\"de\"><b xmlns=\"\"><p:c/></b></p:a>",
       nullptr},
  };
  for (const Case& one : cases) {
    const QString written = Xml::parse(QString(one.markup))->toMarkup();
    EXPECT_EQ(written, one.written ? one.written : one.markup);
    EXPECT_EQ(Xml::parse(written)->toMarkup(), written);
    // toMarkup(true) may lay the elements out differently, but reading that layout back must add
    // no text to the tree.
    EXPECT_EQ(Xml::parse(Xml::parse(written)->toMarkup(true))->toMarkup(), written);
  }
}

TEST(Xml, TextsThatMarkupCannotHoldPlainlyKeepTheirCharacters) {
  auto root = make<Xml>("a");
  root->addText("blank", " \n ");
  // "]]>" ends a CDATA section, so the writer cannot put this text into a single one as it stands.
  root->add("data")->add(Xml::cdata("x]]>y"));
  // XML 1.0 allows neither U+0001 nor a lone surrogate, so both are dropped and "ab" is left.
  root->addText("control", QString("a") + QChar(1) + QChar(0xD800) + "b");
  auto read = Xml::parse(root->toMarkup(true));
  EXPECT_EQ(read->childText("blank"), " \n ");
  EXPECT_EQ(read->childText("data"), "x]]>y");
  EXPECT_EQ(read->childText("control"), "ab");
}

TEST(Xml, NamespacesGoWithNodesThatMove) {
  auto source = Xml::parse(QString("<s:a xmlns:s='one'><s:b s:k='1'><c/></s:b></s:a>"));
  auto target = Xml::parse(QString("<x xmlns='two' xmlns:s='other'/>"));
  // Adding a node that already has a parent moves it: the source loses s:b together with its
  // child.
  Xml* moved = target->add(source->first("b", "one"));
  EXPECT_EQ(source->toMarkup(), "<s:a xmlns:s=\"one\"/>");
  EXPECT_EQ(moved->parent(), target.get());
  EXPECT_EQ(target->add("d")->uri(), "two");
  // The target binds s to "other", so the moved element must declare s as "one" again. Its child c
  // had no namespace and needs xmlns="" to stay out of "two".
  EXPECT_EQ(
      target->toMarkup(),
      "<x xmlns=\"two\" xmlns:s=\"other\"><s:b xmlns:s=\"one\" s:k=\"1\"><c xmlns=\"\"/></s:b><d/></x>");
  // The target is an ancestor of this node, so adding it here would close a ring of parents.
  EXPECT_THROW(moved->first()->add(target), Error);

  target->setNamespace("", "");
  target->clear();
  // The second attribute has a namespace but no prefix. An unprefixed attribute belongs to no
  // namespace, so the writer has to find a prefix for it.
  target->setAttribute({"s", "k", "one", "1"}).setAttribute({"", "l", "one", "2"});
  auto read = Xml::parse(target->toMarkup());
  EXPECT_EQ(read->uri(), "");
  EXPECT_EQ(read->attribute("k", "one") + read->attribute("l", "one"), "12");
}

TEST(Xml, MalformedAndHostileInputIsAnErrorWithItsLine) {
  const QString deep = QString("<a>").repeated(100'000) + QString("</a>").repeated(100'000);
  const std::pair<QString, const char*> cases[] = {
      {"", "Line 1"},
      {"text", "Line 1"},
      {"<a>\n<b>\n</a>", "Line 3"},
      {"<a x='1' x='2'/>", "Line 1"},
      {"<a/><b/>", "Line 1"},
      {"<a>&other;</a>", "Line 1"},
      {"<p:a/>", "Line 1"},
      {"<!DOCTYPE a [<!ENTITY x SYSTEM 'file:///etc/passwd'>]>\n<a>&x;</a>", "Line 1"},
      {deep, "Line 1: The elements are nested too deeply"},
  };
  for (const auto& [markup, message] : cases) {
    EXPECT_TRUE(errorOf(markup).startsWith(message)) << markup.left(60).toStdString();
    EXPECT_FALSE(Xml::tryParse(markup));
  }
}

TEST(Xml, BytesAreReadInTheirDeclaredEncoding) {
  // The byte B0 is the degree sign in ISO-8859-1 but no valid UTF-8 by itself, so the declaration
  // must be obeyed.
  const QByteArray latin = "<?xml version='1.0' encoding='ISO-8859-1'?><a>\xB0 C</a>";
  EXPECT_EQ(Xml::parse(latin)->content(), QString::fromUtf8("° C"));
  EXPECT_EQ(Xml::parse(QByteArray("\xEF\xBB\xBF<a>°</a>"))->content(), QString::fromUtf8("°"));
}

TEST(Xml, DeepTreesNeedNoDeepStack) {
  const size_t before = Object::liveCount();
  {
    auto root = make<Xml>("a");
    Xml* innermost = root;
    for (int i = 0; i < 100'000; ++i) innermost = innermost->add(make<Xml>("a"));
    innermost->setText("x");
    const Ref<Xml> kept = innermost;
    auto copy = root->copy();
    // Dropping root frees the chain above the innermost element. That one survives through kept,
    // without a parent, and the copy has nodes of its own.
    root = nullptr;
    EXPECT_EQ(kept->parent(), nullptr);
    EXPECT_EQ(kept->content(), "x");
    EXPECT_EQ(copy->content(), "x");
    // The outermost element is not its own descendant, so 100,001 elements give 100,000.
    EXPECT_EQ(copy->descendants("a").size(), 100'000u);
    EXPECT_GT(copy->toMarkup().size(), 100'000);
  }
  EXPECT_EQ(Object::liveCount(), before);
}

TEST(Xml, MembersAreAttributesAndChildElements) {
  auto row = Xml::parse(QString("<row label='Pump'><value>5</value><tag>a</tag><tag>b</tag></row>"));
  EXPECT_EQ(row->get("@label").toText(), "Pump");
  EXPECT_TRUE(row->get("@none").isUndefined());
  EXPECT_EQ(row->get("value").toNumber(), 5);
  // A name that several children share gives a List, while the single value element above reads as
  // its content.
  EXPECT_EQ(row->get("tag").as<List>()->toText(), "a,b");
  row->set("value", 6);
  row->set("@unit", "kW");
  EXPECT_EQ(row->toMarkup(),
            "<row label=\"Pump\" unit=\"kW\"><value>6</value><tag>a</tag><tag>b</tag></row>");
}

}  // namespace
}  // namespace sarvik
