// XML files, read and edited by walking through them.
//
//     CTXMLParser xml;
//     if (!xml.Load(path) || !xml.FindElem("Settings") || !xml.IntoElem()) return;
//     while (xml.FindElem("Server")) {                  // the next one each time; case does not matter
//         std::string ip = xml.GetAttrib("ip").value_or("");
//     }
//
//     if (!xml.FindElem("MainSvr")) xml.AddElem("MainSvr", 0);
//     xml.SetAttrib("port", 8080);
//     xml.Save(path);
//
// The parser stands at three nodes: the parent, whose children are searched; the main node among them; and
// the child, a node among the main node's children. Any of them may be missing: the search then starts in
// front of the first node. FindElem moves the main node, FindChildElem the child; IntoElem steps down one
// level and OutOfElem up again.
//
// An operation that fails answers false or nothing and leaves the document and the three nodes as they were.
#pragma once

#include <concepts>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

class TiXmlDocument;
class TiXmlNode;

namespace SorvGame {

class CTXMLParser {
public:
    enum class Kind {
        Element = 1,
        Text = 2,
        Blank = 4,  // the document keeps none: it can be added without effect, as NotBlank can
        CharacterData = 8,
        Declaration = 16,
        Comment = 32,
        Markup = 64,
        NotBlank = 123,
        LoneTag = 128,  // added as an element
    };

    // A text or a whole number.
    struct Value {
        Value(int number) : text(std::to_string(number)) {}
        template <std::convertible_to<std::string_view> Text>
        Value(const Text& text) : text(std::string_view(text)) {}
        std::string text;
    };

    CTXMLParser();
    ~CTXMLParser();

    // Forget the document and everything about it.
    void Initialize() { Finalize(); }
    void Finalize();

    // A missing file changes nothing; one that is not well-formed, or nests elements more than 64 deep, leaves no
    // document.
    bool Load(const std::filesystem::path& file);
    bool LoadText(std::string_view text);
    bool SetDoc(std::string_view text) { return LoadText(text); }
    bool IsWellFormed() const { return document_ != nullptr; }
    bool Save(const std::filesystem::path& file) const;

    // Without a name, the next element whatever it is called.
    bool FindElem(std::string_view name = {});
    bool FindChildElem(std::string_view name = {});
    bool IntoElem();
    bool OutOfElem();

    // Searches from the main node itself, which may be the answer again, through the nodes behind it and then
    // down the first children. Markup counts as an element.
    bool FindNode(Kind kind);

    void ResetChildPos();
    void ResetMainPos();
    void ResetPos();
    void SavePos(std::string_view name);
    bool RestorePos(std::string_view name);

    // "#text" and "#comment" for nodes without a name; a child may also be a "#cdata-section".
    std::optional<std::string> GetTagName() const;
    std::optional<std::string> GetChildTagName() const;
    std::optional<Kind> GetNodeType() const;
    std::optional<std::string> GetData() const;
    std::optional<std::string> GetChildData() const;
    std::optional<std::string> GetElemContent() const;  // the text of an element, and of nothing else
    std::optional<std::string> GetAttrib(std::string_view name) const;
    std::optional<std::string> GetChildAttrib(std::string_view name) const;
    std::optional<std::string> GetAttribName(int index) const;

    // As text, indented by four blanks.
    std::string GetDoc() const;
    std::string GetSubDoc() const;
    std::string GetChildSubDoc() const;

    // Add puts the new node behind its siblings, Insert in front of them (and fails when there are none). The
    // new element becomes the main node, or the child. The first one makes a document where there is none.
    bool AddElem(std::string_view name, const Value& text = "", Kind textKind = Kind::Text);
    bool InsertElem(std::string_view name, const Value& text = "");
    bool AddChildElem(std::string_view name, const Value& text = "");
    bool InsertChildElem(std::string_view name, const Value& text = "");

    bool SetAttrib(std::string_view name, const Value& value);
    bool SetChildAttrib(std::string_view name, const Value& value);
    bool RemoveAttrib(std::string_view name);

    // Each adds one more text to the element: the first two as character data, the last one as plain text.
    bool SetData(const Value& text);
    bool SetChildData(const Value& text);
    bool SetElemContent(const Value& text);

    // The nodes of an XML text, put among the main node's siblings or children. Inserted ones end up in
    // reverse.
    bool AddSubDoc(std::string_view text);
    bool InsertSubDoc(std::string_view text);
    bool AddChildSubDoc(std::string_view text);
    bool InsertChildSubDoc(std::string_view text);

    // Add puts a node behind the main node's children, Insert in front of the main node, and makes it the
    // main node. Declarations go to the end or the beginning of the document, and elements where AddElem and
    // InsertElem put them.
    bool AddNode(Kind kind, std::string_view text);
    bool InsertNode(Kind kind, std::string_view text);

    // The node in front takes the place of the removed one, unless that was the first element of its parent.
    void RemoveElem();
    void RemoveChildElem();
    bool RemoveNode();

    // Without effect. Documents have no flags, are always written in the same form, and are never compressed.
    int GetDocFlags() const { return 0; }
    void SetDocFlags(int) {}
    void FormatXML() {}
    bool LoadXmlz(const std::filesystem::path&) { return true; }

private:
    struct Position {
        TiXmlNode* parent = nullptr;
        TiXmlNode* main = nullptr;
        TiXmlNode* child = nullptr;
    };

    static bool Parse(TiXmlDocument& document, const std::string& text);
    static bool AddNodes(TiXmlNode* target, std::string_view text, bool inFront);

    enum class Place { Behind, InFront };
    bool PlaceElem(std::unique_ptr<TiXmlNode> element, Place place);
    bool PlaceChildElem(std::unique_ptr<TiXmlNode> element, Place place);
    bool PlaceSubDoc(std::string_view text, Place place);
    bool PlaceChildSubDoc(std::string_view text, Place place);
    bool PlaceDeclaration(std::string_view version, Place place);
    TiXmlNode* Remove(TiXmlNode* node);

    std::unique_ptr<TiXmlDocument> document_;
    Position at_;
    std::map<std::string, Position, std::less<>> saved_;
};

}  // namespace SorvGame
