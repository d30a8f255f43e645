// Walking; XMLParserRead.cpp makes the document from a text, and XMLParserEdit.cpp has the editing.
#include "hall/platform/files/XMLParser.h"

#include <strings.h>
#include <tinyxml.h>

#include "base/WholeFile.h"

namespace SorvGame {
namespace {

// An empty name fits every element, which lets the Find methods run without one.
bool IsCalled(const TiXmlElement* element, const std::string& name) {
    return name.empty() || strcasecmp(element->Value(), name.c_str()) == 0;
}

// The given element is itself a candidate, so callers pass the first one to be looked at and not
// the one they stand on.
const TiXmlElement* FindFrom(const TiXmlElement* element, std::string_view name) {
    const std::string wanted(name);
    while (element && !IsCalled(element, wanted)) element = element->NextSiblingElement();
    return element;
}

// The element behind a node, or the first one below the parent when there is no such node.
TiXmlNode* FindBehind(TiXmlNode* parent, TiXmlNode* node, std::string_view name) {
    // With a node the search starts behind it and the parent doesn't matter. Text and comments in
    // between are skipped.
    const TiXmlElement* first = node     ? node->NextSiblingElement()
                                : parent ? parent->FirstChildElement()
                                         : nullptr;
    return const_cast<TiXmlElement*>(FindFrom(first, name));
}

// Markup the library doesn't know answers to both Element and Markup. Kinds without a case here,
// such as CharacterData, match no node.
bool IsKind(const TiXmlNode& node, CTXMLParser::Kind kind) {
    switch (kind) {
        case CTXMLParser::Kind::Element:
            return node.ToElement() || node.ToUnknown();
        case CTXMLParser::Kind::Text:
            return node.ToText();
        case CTXMLParser::Kind::Declaration:
            return node.ToDeclaration();
        case CTXMLParser::Kind::Comment:
            return node.ToComment();
        case CTXMLParser::Kind::Markup:
            return node.ToUnknown();
        default:
            return false;
    }
}

std::optional<std::string> Tag(const TiXmlNode* node) {
    if (!node) return std::nullopt;
    if (node->ToComment()) return "#comment";
    if (node->ToText()) return "#text";
    return node->ValueStr();
}

std::optional<std::string> Data(const TiXmlNode* node) {
    if (!node || node->ToDocument() || node->ToUnknown()) return std::nullopt;
    if (!node->ToElement()) return node->ValueStr();
    // GetText looks at the first child alone: an element that begins with another element gives
    // nothing, even if text follows.
    const char* text = node->ToElement()->GetText();
    return text ? std::optional<std::string>(text) : std::nullopt;
}

std::optional<std::string> Attribute(const TiXmlNode* node, std::string_view name) {
    const TiXmlElement* element = node ? node->ToElement() : nullptr;
    const std::string* value = element ? element->Attribute(std::string(name)) : nullptr;
    return value ? std::optional(*value) : std::nullopt;
}

std::string Print(const TiXmlNode* node) {
    if (!node) return "";
    TiXmlPrinter printer;
    node->Accept(&printer);
    return printer.Str();
}

}  // namespace

// Both are defined here because the header only declares TiXmlDocument, and destroying document_
// needs the complete type.
CTXMLParser::CTXMLParser() = default;
CTXMLParser::~CTXMLParser() = default;

// The current and the saved positions are bare pointers into the document, so they have to go
// along with it.
void CTXMLParser::Finalize() {
    ResetPos();
    saved_.clear();
    document_.reset();
}

bool CTXMLParser::Load(const std::filesystem::path& file) {
    const std::optional<std::string> text = base::readFile(file);
    // An unreadable file returns before LoadText, which is what keeps the current document.
    return text && LoadText(*text);
}

bool CTXMLParser::LoadText(std::string_view text) {
    std::string lines;
    lines.reserve(text.size());
    // Line ends become a single "\n": the "\r" of a pair is dropped and a lone one is replaced, so
    // "a\r\nb\rc" turns into "a\nb\nc".
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool pair = text[i] == '\r' && i + 1 < text.size() && text[i + 1] == '\n';
        if (!pair) lines += text[i] == '\r' ? '\n' : text[i];
    }

    // The old document goes before the new text is parsed, so a text that fails to parse leaves
    // none.
    Finalize();
    document_ = std::make_unique<TiXmlDocument>();
    if (!Parse(*document_, lines)) document_.reset();
    return IsWellFormed();
}

bool CTXMLParser::Save(const std::filesystem::path& file) const {
    return document_ && base::replaceFile(file, [&](std::FILE* out) { return document_->SaveFile(out); });
}

bool CTXMLParser::FindElem(std::string_view name) {
    TiXmlNode* level = at_.parent ? at_.parent : document_.get();
    TiXmlNode* found = FindBehind(level, at_.main, name);
    if (!found) return false;
    // After loading, at_ is empty. Finding a root gives {document, root, none}, IntoElem then
    // {root, none, none}, and the next FindElem starts at the root's first child. When nothing
    // more is found the main node stays at the last match; ResetMainPos starts the level anew.
    at_ = {found->Parent(), found, nullptr};
    return true;
}

bool CTXMLParser::FindChildElem(std::string_view name) {
    // Without a main node, the next element at this level becomes it first.
    if (!at_.main && !FindElem()) return false;
    TiXmlNode* found = FindBehind(at_.main, at_.child, name);
    if (!found) return false;
    at_.child = found;
    return true;
}

bool CTXMLParser::IntoElem() {
    if (!at_.main || !at_.main->ToElement()) return false;
    // The child becomes the main node. If there is none, the next FindElem begins with the first
    // element inside.
    at_ = {at_.main, at_.child, nullptr};
    return true;
}

bool CTXMLParser::OutOfElem() {
    if (!at_.parent) return false;
    // Undoes IntoElem: the node left behind becomes the child. From the top level the main node
    // becomes the document itself, which has no parent.
    at_ = {at_.parent->Parent(), at_.parent, at_.main};
    return true;
}

bool CTXMLParser::FindNode(Kind kind) {
    TiXmlNode* first = at_.main ? at_.main : at_.parent ? at_.parent->FirstChild() : document_.get();
    // Each round looks through one row of siblings and then goes down from the row's first node.
    // From <a> in <a><b/><!--c--></a>, a search for a comment passes the row of a and finds c in
    // the row of b.
    for (; first; first = first->FirstChild()) {
        for (TiXmlNode* node = first; node; node = node->NextSibling()) {
            if (!IsKind(*node, kind)) continue;
            at_.main = node;
            at_.child = nullptr;
            return true;
        }
    }
    return false;
}

void CTXMLParser::ResetChildPos() {
    at_.child = nullptr;
}
void CTXMLParser::ResetMainPos() {
    at_.main = at_.child = nullptr;
}
void CTXMLParser::ResetPos() {
    at_ = {};
}

void CTXMLParser::SavePos(std::string_view name) {
    // A name used again takes the new position. Remove discards saved positions that lie in the
    // removed node.
    saved_.insert_or_assign(std::string(name), at_);
}

bool CTXMLParser::RestorePos(std::string_view name) {
    const auto saved = saved_.find(name);
    if (saved == saved_.end()) return false;
    at_ = saved->second;
    return true;
}

std::optional<CTXMLParser::Kind> CTXMLParser::GetNodeType() const {
    if (!at_.main) return std::nullopt;
    // OutOfElem and FindNode can leave the parser on the document, which is reported as a
    // declaration.
    if (at_.main->ToDocument()) return Kind::Declaration;
    // Element comes first, so unknown markup is reported as an element. Character data counts as
    // text.
    for (Kind kind : {Kind::Element, Kind::Text, Kind::Comment}) {
        if (IsKind(*at_.main, kind)) return kind;
    }
    return Kind::Declaration;
}

std::optional<std::string> CTXMLParser::GetTagName() const {
    return Tag(at_.main);
}
std::optional<std::string> CTXMLParser::GetChildTagName() const {
    const TiXmlText* text = at_.child ? at_.child->ToText() : nullptr;
    return text && text->CDATA() ? "#cdata-section" : Tag(at_.child);
}

std::optional<std::string> CTXMLParser::GetData() const {
    return Data(at_.main);
}
std::optional<std::string> CTXMLParser::GetChildData() const {
    return Data(at_.child);
}

std::optional<std::string> CTXMLParser::GetElemContent() const {
    // Going through ToElement keeps out texts and comments, for which GetData would answer.
    return Data(at_.main ? at_.main->ToElement() : nullptr);
}

std::optional<std::string> CTXMLParser::GetAttrib(std::string_view name) const {
    return Attribute(at_.main, name);
}

std::optional<std::string> CTXMLParser::GetChildAttrib(std::string_view name) const {
    return Attribute(at_.child, name);
}

std::optional<std::string> CTXMLParser::GetAttribName(int index) const {
    const TiXmlElement* element = at_.main ? at_.main->ToElement() : nullptr;
    // Index 0 is the first attribute. A negative index, or one behind the last attribute, gives
    // nothing.
    const TiXmlAttribute* attribute = element && index >= 0 ? element->FirstAttribute() : nullptr;
    while (attribute && index-- > 0) attribute = attribute->Next();
    return attribute ? std::optional<std::string>(attribute->Name()) : std::nullopt;
}

std::string CTXMLParser::GetDoc() const {
    return Print(document_.get());
}
std::string CTXMLParser::GetSubDoc() const {
    return Print(at_.main ? at_.main->ToElement() : nullptr);
}
std::string CTXMLParser::GetChildSubDoc() const {
    return Print(at_.child ? at_.child->ToElement() : nullptr);
}

}  // namespace SorvGame
