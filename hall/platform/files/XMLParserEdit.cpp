/*
 * Builds new nodes and puts them into the tree around the current position. A new node is owned by
 * a Node until Append hands it to the tree or Prepend has the library copy it. The public Add and
 * Insert methods choose a place and leave the work to the Place methods, which move the position
 * to what was placed. Removal goes through Remove, which also drops saved positions that would
 * point to freed nodes.
 */
#include <tinyxml.h>

#include "hall/platform/files/XMLParser.h"

namespace SorvGame {
namespace {

using Node = std::unique_ptr<TiXmlNode>;

Node MakeText(const std::string& text, bool characterData) {
    auto node = std::make_unique<TiXmlText>(text);
    // Such data would end at its own "]]>".
    node->SetCDATA(characterData && text.find("]]>") == text.npos);
    return node;
}

Node MakeElement(std::string_view name, const std::string& text, bool characterData = false) {
    auto element = std::make_unique<TiXmlElement>(std::string(name.empty() ? " " : name));
    // No text node is made for an empty text, so GetElemContent answers nothing for such an
    // element and not an empty string.
    if (!text.empty()) element->LinkEndChild(MakeText(text, characterData).release());
    return element;
}

Node MakeNode(CTXMLParser::Kind kind, std::string_view text) {
    switch (kind) {
        case CTXMLParser::Kind::Text:
        case CTXMLParser::Kind::CharacterData:
            return MakeText(std::string(text), kind == CTXMLParser::Kind::CharacterData);
        case CTXMLParser::Kind::Comment:
            return std::make_unique<TiXmlComment>(std::string(text).c_str());
        // AddNode and InsertNode deal with elements, declarations and blanks before they call
        // this, which leaves Markup for this branch.
        default: {
            auto markup = std::make_unique<TiXmlUnknown>();
            markup->SetValue(std::string(text));
            return markup;
        }
    }
}

bool IsElement(CTXMLParser::Kind kind) {
    return kind == CTXMLParser::Kind::Element || kind == CTXMLParser::Kind::LoneTag;
}
bool IsNothing(CTXMLParser::Kind kind) {
    return kind == CTXMLParser::Kind::Blank || kind == CTXMLParser::Kind::NotBlank;
}

// Texts, comments and declarations are turned away as targets, as is a null node.
bool HoldsNodes(const TiXmlNode* node) {
    return node && (node->ToElement() || node->ToDocument());
}

TiXmlNode* Append(TiXmlNode* target, Node node) {
    // The tree owns the node once it is linked. When the target is refused, the node is not
    // released and is freed on return.
    return HoldsNodes(target) ? target->LinkEndChild(node.release()) : nullptr;
}

// Nothing when there is no child to be in front of.
TiXmlNode* Prepend(TiXmlNode* target, const Node& node) {
    TiXmlNode* first = target ? target->FirstChild() : nullptr;
    // InsertBeforeChild puts in a copy. The caller must go on with the returned pointer; its own
    // node stays its own and can still be appended.
    return first ? target->InsertBeforeChild(first, *node) : nullptr;
}

// Behind an attribute without a name the library takes no other one.
bool SetAttribute(TiXmlNode* node, std::string_view name, const std::string& value) {
    if (!node || !node->ToElement() || name.empty()) return false;
    node->ToElement()->SetAttribute(std::string(name), value);
    return true;
}

bool AddText(TiXmlNode* node, const std::string& text, bool characterData) {
    if (!node || !node->ToElement()) return false;
    Append(node, MakeText(text, characterData));
    return true;
}

}  // namespace

// Puts the nodes of an XML text into the target, all or none.
bool CTXMLParser::AddNodes(TiXmlNode* target, std::string_view text, bool inFront) {
    TiXmlDocument parsed;
    // The wrapper lets the text hold several nodes side by side, since they become the children of
    // one root.
    if (!HoldsNodes(target) || !Parse(parsed, "<x>" + std::string(text) + "</x>")) return false;
    // A text such as "a</x><x>b" closes the wrapper early and makes two nodes at the top, so it is
    // refused before the target is touched.
    if (parsed.FirstChild() != parsed.LastChild()) return false;

    for (const TiXmlNode* node = parsed.FirstChild()->FirstChild(); node; node = node->NextSibling()) {
        // The parsed document frees its nodes at the end of this method, so the target gets
        // copies.
        Node copy(node->Clone());
        // Each node goes in front of the one before it: "<p/><q/>" put before <a/> gives q, p, a.
        // A target without elements takes the first node at its end, and those that follow go in
        // front.
        if (inFront && target->FirstChildElement()) {
            Prepend(target, copy);
        } else {
            Append(target, std::move(copy));
        }
    }
    return true;
}

bool CTXMLParser::PlaceElem(Node element, Place place) {
    if (!at_.main) {
        const bool isNew = !document_;
        if (isNew) document_ = std::make_unique<TiXmlDocument>();
        TiXmlNode* target = at_.parent ? at_.parent : document_.get();
        // The root of a new document is recorded without a parent. Another AddElem right after it
        // therefore has no target and fails, while IntoElem and then AddElem puts an element
        // inside the root.
        at_ = {isNew ? nullptr : target, Append(target, std::move(element)), nullptr};
        return true;
    }
    // InFront means ahead of the first sibling, not directly ahead of the main node. InsertNode
    // differs here for texts, comments and markup.
    TiXmlNode* placed =
        place == Place::InFront ? Prepend(at_.parent, element) : Append(at_.parent, std::move(element));
    if (placed) at_ = {at_.parent, placed, nullptr};
    return placed != nullptr;
}

bool CTXMLParser::PlaceChildElem(Node element, Place place) {
    TiXmlNode* placed =
        place == Place::InFront ? Prepend(at_.main, element) : Append(at_.main, std::move(element));
    // A refused placement leaves the child where it was.
    if (placed) at_.child = placed;
    return placed != nullptr;
}

bool CTXMLParser::AddElem(std::string_view name, const Value& text, Kind textKind) {
    return PlaceElem(MakeElement(name, text.text, textKind == Kind::CharacterData), Place::Behind);
}

bool CTXMLParser::InsertElem(std::string_view name, const Value& text) {
    return PlaceElem(MakeElement(name, text.text), Place::InFront);
}

bool CTXMLParser::AddChildElem(std::string_view name, const Value& text) {
    return PlaceChildElem(MakeElement(name, text.text), Place::Behind);
}

bool CTXMLParser::InsertChildElem(std::string_view name, const Value& text) {
    return PlaceChildElem(MakeElement(name, text.text), Place::InFront);
}

bool CTXMLParser::SetAttrib(std::string_view name, const Value& value) {
    return SetAttribute(at_.main, name, value.text);
}

bool CTXMLParser::SetChildAttrib(std::string_view name, const Value& value) {
    return SetAttribute(at_.child, name, value.text);
}

bool CTXMLParser::RemoveAttrib(std::string_view name) {
    if (!at_.main || !at_.main->ToElement() || name.empty()) return false;
    // An attribute that isn't there is no failure: the answer is still true.
    at_.main->ToElement()->RemoveAttribute(std::string(name));
    return true;
}

bool CTXMLParser::SetData(const Value& text) {
    return AddText(at_.main, text.text, true);
}
bool CTXMLParser::SetChildData(const Value& text) {
    return AddText(at_.child, text.text, true);
}
bool CTXMLParser::SetElemContent(const Value& text) {
    return AddText(at_.main, text.text, false);
}

bool CTXMLParser::PlaceSubDoc(std::string_view text, Place place) {
    // A main node without a recorded parent gives a null target, which AddNodes refuses. The
    // document is the target when neither is set.
    TiXmlNode* target = at_.parent || at_.main ? at_.parent : document_.get();
    // At the document level the nodes always go to the end, so what stands at its beginning, such
    // as a declaration, stays first.
    if (!AddNodes(target, text, place == Place::InFront && target != document_.get())) return false;
    // The main node becomes the target's first child, which after adding behind others is an older
    // node and not a new one.
    at_ = {at_.parent, target->FirstChild(), nullptr};
    return true;
}

bool CTXMLParser::PlaceChildSubDoc(std::string_view text, Place place) {
    TiXmlNode* target = at_.main ? at_.main : document_.get();
    if (!AddNodes(target, text, place == Place::InFront && target != document_.get())) return false;
    // Without a main node the target is the document, which then becomes the main node itself.
    at_ = {target->Parent(), target, target->FirstChild()};
    return true;
}

bool CTXMLParser::AddSubDoc(std::string_view text) {
    return PlaceSubDoc(text, Place::Behind);
}
bool CTXMLParser::InsertSubDoc(std::string_view text) {
    return PlaceSubDoc(text, Place::InFront);
}
bool CTXMLParser::AddChildSubDoc(std::string_view text) {
    return PlaceChildSubDoc(text, Place::Behind);
}
bool CTXMLParser::InsertChildSubDoc(std::string_view text) {
    return PlaceChildSubDoc(text, Place::InFront);
}

bool CTXMLParser::PlaceDeclaration(std::string_view version, Place place) {
    if (!document_) return false;
    Node declaration = std::make_unique<TiXmlDeclaration>(std::string(version), "", "");
    // An empty document has nothing to be in front of, so Prepend fails and the declaration, still
    // owned here, is appended. The position doesn't move.
    if (place == Place::Behind || !Prepend(document_.get(), declaration)) {
        Append(document_.get(), std::move(declaration));
    }
    return true;
}

bool CTXMLParser::AddNode(Kind kind, std::string_view text) {
    if (IsNothing(kind)) return true;
    if (IsElement(kind)) return AddElem(text);
    if (kind == Kind::Declaration) return PlaceDeclaration(text, Place::Behind);
    // The new node goes inside the main node if there is one, and the position stays. Without a
    // document there is no target, and the answer is false; only an element can start one.
    TiXmlNode* target = at_.main ? at_.main : at_.parent ? at_.parent : document_.get();
    return Append(target, MakeNode(kind, text)) != nullptr;
}

bool CTXMLParser::InsertNode(Kind kind, std::string_view text) {
    if (IsNothing(kind)) return true;
    if (IsElement(kind)) return InsertElem(text);
    if (kind == Kind::Declaration) return PlaceDeclaration(text, Place::InFront);

    Node node = MakeNode(kind, text);
    // Asking the main node for its parent works even where at_ has none recorded, as for the root
    // of a new document.
    TiXmlNode* siblings = at_.main ? at_.main->Parent() : nullptr;
    if (siblings) {
        // The main node becomes the copy that the library made, since node is freed on return.
        at_ = {siblings, siblings->InsertBeforeChild(at_.main, *node), nullptr};
        return true;
    }
    TiXmlNode* target = at_.parent ? at_.parent : document_.get();
    TiXmlNode* placed = Append(target, std::move(node));
    if (placed) at_ = {target, placed, nullptr};
    return placed != nullptr;
}

// Gives the node that takes its place.
TiXmlNode* CTXMLParser::Remove(TiXmlNode* node) {
    // Saved positions in or below the node must go before it is freed, as the walk up needs its
    // parent links. If a, b and c are saved as parent, main and child, removing b finds it one
    // step above c and drops that entry.
    std::erase_if(saved_, [&](const auto& saved) {
        const Position& at = saved.second;
        const TiXmlNode* deepest = at.child ? at.child : at.main ? at.main : at.parent;
        while (deepest && deepest != node) deepest = deepest->Parent();
        return deepest != nullptr;
    });
    TiXmlNode* parent = node->Parent();
    // With none in its place the next FindElem starts at the first element again. Of a, b, c,
    // removing b leaves a, and FindElem gives c; removing a leaves none, and FindElem gives b.
    // Neither skips an element.
    TiXmlNode* before = parent->FirstChildElement() == node ? nullptr : node->PreviousSibling();
    parent->RemoveChild(node);
    return before;
}

void CTXMLParser::RemoveElem() {
    // The document has no parent to be removed from; standing on it, just the position is cleared.
    const bool removable = at_.main && at_.main->Parent();
    at_.main = removable ? Remove(at_.main) : nullptr;
    at_.child = nullptr;
}

void CTXMLParser::RemoveChildElem() {
    const bool removable = at_.child && at_.child->Parent();
    at_.child = removable ? Remove(at_.child) : nullptr;
}

bool CTXMLParser::RemoveNode() {
    // Unlike RemoveElem, this keeps the position when there is nothing to remove.
    if (!at_.main || !at_.main->Parent()) return false;
    RemoveElem();
    return true;
}

}  // namespace SorvGame
