/*
 * Checks the XML parser and the text table built on files like it, by loading small documents,
 * moving through them, editing them and comparing what comes out. The parser keeps a main position
 * and a child position, and each search goes on from the last one, so the order of calls within a
 * test matters. Results are compared as text on one line, through Flat, or by the tag name where
 * the position ended. Files that are written go to paths from TestFile.
 */
#include "hall/platform/files/XMLParser.h"

#include <gtest/gtest.h>
#include <pthread.h>

#include <cstdlib>

#include "base/WholeFile.h"
#include "hall/platform/files/ResManager.h"
#include "hall/platform/files/TestFile.h"

namespace SorvGame {
namespace {

using Kind = CTXMLParser::Kind;

// The document on one line.
std::string Flat(const CTXMLParser& xml) {
    // Newlines go, and so do the spaces that begin a line: "<r>\n    <a />\n</r>" becomes "<r><a
    // /></r>". Spaces further along a line stay, so blanks within a text still count in a
    // comparison.
    std::string flat;
    bool lineStart = true;
    for (char c : xml.GetDoc()) {
        if (c != '\n' && !(lineStart && c == ' ')) flat += c;
        // A space keeps lineStart true only while nothing else has come on this line; the first
        // other character ends the indentation.
        lineStart = c == '\n' || (lineStart && c == ' ');
    }
    return flat;
}

TEST(XMLParser, WalksThroughAServerList) {
    // The tags differ in case on purpose of the searches below: tag names match in either case,
    // while attribute names must match exactly, so "ip" is found and "IP" is not.
    ASSERT_TRUE(base::replaceFile(TestFile("list.xml"),
                                  "<?xml version=\"1.0\" encoding=\"utf-8\"?>\r\n<Tambo>\r\n"
                                  "  <SERVER ip=\"1.2.3.4\">one<port>80</port><Port>81</Port></SERVER>\r\n"
                                  "  <!-- old --><other/>\r  <server ip=\"5.6.7.8\"/>\r\n</Tambo>\r\n"));
    CTXMLParser xml;
    ASSERT_TRUE(xml.Load(TestFile("list.xml")));
    ASSERT_TRUE(xml.FindElem("TAMBO") && xml.IntoElem());

    ASSERT_TRUE(xml.FindElem("server"));
    EXPECT_EQ(xml.GetTagName(), "SERVER");
    EXPECT_EQ(xml.GetAttrib("ip"), "1.2.3.4");
    EXPECT_EQ(xml.GetAttrib("IP"), std::nullopt);
    EXPECT_EQ(xml.GetAttribName(0), "ip");
    EXPECT_EQ(xml.GetAttribName(1), std::nullopt);
    EXPECT_EQ(xml.GetData(), "one");
    EXPECT_EQ(xml.GetElemContent(), "one");
    // Two calls, two steps: the first stops at the port with 80, the second at the Port with 81. A
    // third finds nothing more.
    ASSERT_TRUE(xml.FindChildElem("port") && xml.FindChildElem("port"));
    EXPECT_EQ(xml.GetChildData(), "81");
    EXPECT_FALSE(xml.FindChildElem("port"));

    // Going into the child and out again brings back the same child position, still at 81.
    ASSERT_TRUE(xml.IntoElem() && xml.OutOfElem());
    EXPECT_EQ(xml.GetChildData(), "81");
    ASSERT_TRUE(xml.FindElem("server"));
    EXPECT_EQ(xml.GetAttrib("ip"), "5.6.7.8");
    // An element without text gives nothing, which is not the same as an empty string.
    EXPECT_EQ(xml.GetData(), std::nullopt);
    // A search that fails leaves the position where it was, at the second server.
    EXPECT_FALSE(xml.FindElem("server"));
    EXPECT_EQ(xml.GetAttrib("ip"), "5.6.7.8");
}

TEST(XMLParser, ACutFileLeavesTheParserUsable) {
    CTXMLParser xml;
    ASSERT_TRUE(xml.LoadText("<a><b/></a>") && xml.FindElem("a"));
    // A file that can't be read leaves the old document and its position alone. Text that can't be
    // parsed, as in the loop below, takes them away.
    EXPECT_FALSE(xml.Load(TestFile("none.xml")));
    EXPECT_EQ(xml.GetTagName(), "a");

    // One text ends within a tag and one with a still open. The last two hold no node at the top:
    // reading stops at once at anything there but a tag, and a document without a child counts as
    // a failure.
    for (const char* text : {"<a><b", "<a><b/>", "", "text"}) {
        EXPECT_FALSE(xml.LoadText(text)) << text;
        EXPECT_FALSE(xml.IsWellFormed());
        EXPECT_FALSE(xml.FindElem());
        EXPECT_FALSE(xml.FindNode(Kind::Element));
        EXPECT_EQ(xml.GetTagName(), std::nullopt);
        EXPECT_FALSE(xml.Save(TestFile("none.xml")));
    }
    EXPECT_TRUE(xml.LoadText("<a/>"));
}

TEST(XMLParser, DeepNestingEndsNoThread) {
    // Two levels give "<a><a></a></a>", so the text is well formed however deep it is, and only
    // its depth can be the reason for a refusal.
    const auto nested = [](int levels) {
        std::string text;
        for (int i = 0; i < levels; ++i) text += "<a>";
        for (int i = 0; i < levels; ++i) text += "</a>";
        return text;
    };
    CTXMLParser xml;
    // The reader allows 128 open elements: 64 pass, and of the million the 129th start tag ends
    // the reading. Text added to an existing document is held to a limit as well.
    EXPECT_TRUE(xml.LoadText(nested(64)));
    EXPECT_FALSE(xml.AddChildSubDoc(nested(1'000'000)));

    pthread_attr_t small;
    pthread_attr_init(&small);
    // 256 << 10 is 262144 bytes, far too little for a million calls within each other. An overflow
    // would end the whole test program instead of failing one check.
    pthread_attr_setstacksize(&small, 256 << 10);
    std::string attack = nested(1'000'000);
    pthread_t thread;
    // The thread can only hand back a pointer: its own argument stands for a document that was
    // loaded, null for one that was refused. The string belongs to the test, which must join
    // before it goes.
    const auto load = [](void* text) -> void* {
        return CTXMLParser().LoadText(*static_cast<std::string*>(text)) ? text : nullptr;
    };
    ASSERT_EQ(pthread_create(&thread, &small, load, &attack), 0);
    void* loaded = nullptr;
    pthread_join(thread, &loaded);
    EXPECT_FALSE(loaded);
}

TEST(XMLParser, ReadsWhatEditorsAndOldServersWrite) {
    // Each input stands beside what is written for it. Attributes without quotes get them,
    // &#x4E2D; becomes the character itself, runs of blanks shrink to one, and "</r >" closes r.
    // With gb2312 declared, the two bytes pass unchanged. Text behind the last element at the top
    // ends the reading without an error.
    const std::pair<std::string, const char*> cases[] = {
        {"\xEF\xBB\xBF<r a='1>2'>x &lt; &#x4E2D;</r>", "<r a=\"1&gt;2\">x &lt; 中</r>"},
        {"<!DOCTYPE r><!-- <x> --><r a=1 b=\"</r>\">\n two  words <![CDATA[<y>]]></r >",
         "<!DOCTYPE r><!-- <x> --><r a=\"1\" b=\"&lt;/r&gt;\">two words<![CDATA[<y>]]></r>"},
        {"<?xml version='1.0' encoding='gb2312'?><r>\xE3\xC4</r>",
         "<?xml version=\"1.0\" encoding=\"gb2312\" ?><r>\xE3\xC4</r>"},
        {"<a/><b></b> behind", "<a /><b />"},
    };
    for (const auto& [text, document] : cases) {
        CTXMLParser xml;
        EXPECT_TRUE(xml.LoadText(text)) << text;
        EXPECT_EQ(Flat(xml), document);
    }
    // Refused are a wrong end tag, a repeated attribute, one without a value, crossed elements,
    // and a slash with a blank before its bracket. In the last text, 0xF0 announces four bytes and
    // only one is there; the three zeros that Parse appends keep a step of four within the string.
    for (const char* text : {"<a></b>", "<a x='1' x='2'/>", "<a x/>", "<a><b></a></b>", "<a / >",
                             "<?xml version='1.0'?><name>cut within a character \xF0"})
        EXPECT_FALSE(CTXMLParser().LoadText(text)) << text;
}

TEST(XMLParser, EditedSettingsAreReadByOthers) {
    const std::string file = TestFile("settings.xml");
    ASSERT_TRUE(base::replaceFile(file, "<Settings><Sound on=\"1\"/></Settings>"));
    CTXMLParser xml;
    ASSERT_TRUE(xml.Load(file) && xml.FindElem("Settings") && xml.IntoElem());
    ASSERT_FALSE(xml.FindElem("MainSvr"));
    ASSERT_TRUE(xml.AddElem("MainSvr", 0));
    // An attribute without a name would make the file unreadable for others, so it is refused.
    EXPECT_FALSE(xml.SetAttrib("", "nameless"));
    ASSERT_TRUE(xml.SetAttrib("port", 2147483647) && xml.SetAttrib("name", "a<\"中\">&"));
    ASSERT_TRUE(xml.Save(file));

    const std::string script =
        "import sys, xml.etree.ElementTree as t; s = t.parse(sys.argv[1]).getroot().find('MainSvr'); "
        "sys.exit((s.text, s.get('port'), s.get('name')) != ('0', '2147483647', 'a<\\\"\\u4e2d\\\">&'))";
    EXPECT_EQ(std::system(("python3 -c \"" + script + "\" '" + file + "'").c_str()), 0)
        << base::readFile(file).value_or("");
}

TEST(XMLParser, PutsNodesWhereTheyBelong) {
    // Every edit starts at b in <r><a/><b><c/></b></r>. AddElem and InsertElem put n last and
    // first in r, not next to b, whereas InsertNode puts a comment right before b. InsertSubDoc
    // turns n and m round. An edit returns true when it went as expected, which in the last three
    // cases includes a refusal.
    const struct {
        std::function<bool(CTXMLParser&)> edit;
        const char *document, *main;
    } cases[] = {
        // standing at b
        {[](auto& x) { return x.AddElem("n", -5); }, "<r><a /><b><c /></b><n>-5</n></r>", "n"},
        {[](auto& x) { return x.AddElem("n", "t", Kind::CharacterData); },
         "<r><a /><b><c /></b><n><![CDATA[t]]></n></r>", "n"},
        {[](auto& x) { return x.InsertElem("n"); }, "<r><n /><a /><b><c /></b></r>", "n"},
        {[](auto& x) { return x.AddChildElem("n") && x.SetChildAttrib("k", 1); },
         "<r><a /><b><c /><n k=\"1\" /></b></r>", "b"},
        {[](auto& x) { return x.InsertChildElem("n"); }, "<r><a /><b><n /><c /></b></r>", "b"},
        {[](auto& x) { return x.AddSubDoc("<n/><m/>"); }, "<r><a /><b><c /></b><n /><m /></r>", "a"},
        {[](auto& x) { return x.InsertSubDoc("<n/><m/>"); }, "<r><m /><n /><a /><b><c /></b></r>", "m"},
        {[](auto& x) { return x.AddChildSubDoc("<n/>t"); }, "<r><a /><b><c /><n />t</b></r>", "b"},
        {[](auto& x) { return x.AddNode(Kind::Comment, "t"); }, "<r><a /><b><c /><!--t--></b></r>", "b"},
        {[](auto& x) { return x.InsertNode(Kind::Comment, "t"); }, "<r><a /><!--t--><b><c /></b></r>",
         "#comment"},
        {[](auto& x) { return x.InsertNode(Kind::Declaration, "1.0"); },
         "<?xml version=\"1.0\" ?><r><a /><b><c /></b></r>", "b"},
        {[](auto& x) { return x.AddNode(Kind::Blank, " ") && x.InsertNode(Kind::NotBlank, "t"); },
         "<r><a /><b><c /></b></r>", "b"},
        {[](auto& x) { return x.SetData("]]>"); }, "<r><a /><b><c />]]&gt;</b></r>", "b"},
        {[](auto& x) { return x.RemoveNode(); }, "<r><a /></r>", "a"},
        // and what has no place
        {[](auto& x) { return x.FindChildElem() && x.IntoElem() && !x.InsertChildElem("n"); },
         "<r><a /><b><c /></b></r>", "c"},
        {[](auto& x) { return !x.AddSubDoc("<n>") && !x.AddSubDoc("</x><y/><x>"); },
         "<r><a /><b><c /></b></r>", "b"},
        {[](auto& x) { return !x.SetChildAttrib("k", 1); }, "<r><a /><b><c /></b></r>", "b"},
    };
    // A parser of its own for each case, so that no edit or position carries over to the next.
    for (const auto& c : cases) {
        CTXMLParser xml;
        ASSERT_TRUE(xml.LoadText("<r><a/><b><c/></b></r>") && xml.FindElem() && xml.IntoElem() &&
                    xml.FindElem("b"));
        EXPECT_TRUE(c.edit(xml)) << c.document;
        EXPECT_EQ(Flat(xml), c.document);
        EXPECT_EQ(xml.GetTagName(), c.main) << c.document;
    }
}

TEST(XMLParser, ATextThatGoesToTheTopTakesThePositionAlong) {
    CTXMLParser xml;
    ASSERT_TRUE(xml.LoadText("<r><a/></r>") && xml.FindElem() && xml.IntoElem());
    // No element has been found within r yet, so n has no parent there and goes to the top, beside
    // r.
    EXPECT_TRUE(xml.AddChildSubDoc("<n/>"));
    xml.RemoveChildElem();  // all of r, where we stood
    EXPECT_FALSE(xml.AddElem("x"));
    EXPECT_EQ(Flat(xml), "<n />");
}

TEST(XMLParser, SavedPositionsEndWithTheirNodes) {
    CTXMLParser xml;
    ASSERT_TRUE(xml.LoadText("<r><a/><b><c><d/></c></b></r>") && xml.FindElem() && xml.IntoElem());
    ASSERT_TRUE(xml.FindElem("a"));
    xml.SavePos("a");
    ASSERT_TRUE(xml.FindElem("b") && xml.FindChildElem("c") && xml.IntoElem() && xml.FindChildElem("d"));
    xml.SavePos("d");
    // A saved position covers both levels: after stepping out, restoring brings back c as the main
    // element and d as its child.
    ASSERT_TRUE(xml.OutOfElem() && xml.RestorePos("d"));
    EXPECT_EQ(xml.GetChildTagName(), "d");

    ASSERT_TRUE(xml.OutOfElem());
    // Removing b takes c and d along, and the main position falls back to a. The position saved at
    // d must then be refused, for its nodes are gone, while the one at a still holds.
    xml.RemoveElem();
    EXPECT_EQ(xml.GetTagName(), "a");
    EXPECT_FALSE(xml.RestorePos("d"));
    EXPECT_TRUE(xml.RestorePos("a"));

    // Nodes put beside the root, while the search stands within it.
    xml.ResetMainPos();
    ASSERT_TRUE(xml.AddChildSubDoc("<n/>"));
    xml.RemoveChildElem();
    xml.ResetMainPos();
    EXPECT_TRUE(xml.FindElem("n"));
}

TEST(ResManager, FillsTextsByNumber) {
    const std::string file = TestFile("string.xml");
    ASSERT_TRUE(base::replaceFile(
        file,
        "<tambo><string><T id=\"44\" str=\"登录失败·$@1d$ $@2s$\"/><T id=\"44\" str=\"second\"/>"
        "<T str=\"no number\"/></string></tambo>"));
    CResManagerImp texts;
    ASSERT_TRUE(texts.Initialize(file));
    // Of two texts with number 44 the first counts. $@1d$ takes the first argument as a number and
    // $@2s$ the second as a string, whose two bytes come out as one UTF-8 character. A text
    // without an id is number 0.
    EXPECT_EQ(texts.LoadStringByFormat(44, {-1, "\xD6\xD0"}), "登录失败·-1 中");
    EXPECT_EQ(texts.LoadString(0), "no number");
    EXPECT_EQ(texts.LoadString(45), "");
    EXPECT_FALSE(texts.Initialize(TestFile("none.xml")));
}

}  // namespace
}  // namespace SorvGame
