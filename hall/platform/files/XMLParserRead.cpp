// Texts become documents here, one tag after the other. Each piece is read by the library; but where the library
// goes into an element by calling itself, this is a loop. A few kilobytes of nested tags would otherwise take down a
// thread with a small stack.
#include <strings.h>
#include <tinyxml.h>

#include <cstring>

#include "hall/platform/files/XMLParser.h"

namespace SorvGame {
namespace {

constexpr int kDeepest = 128;  // whoever walks through the document later calls itself too

// What the library keeps for its own reading.
struct Library : TiXmlDocument {
    using TiXmlDocument::Identify;
    using TiXmlDocument::ReadName;
    using TiXmlDocument::SkipWhiteSpace;
};

class Reader {
public:
    Reader(TiXmlDocument& document, const char* text) : document_(document), at_(text) {}

    bool ReadAll() {
        if (std::string_view(at_).starts_with(kByteOrderMark)) {
            encoding_ = TIXML_ENCODING_UTF8;
            document_.Parse(
                (std::string(kByteOrderMark) + "<x/>").c_str());  // so that it is saved with the mark
            document_.Clear();
        }
        while (SkipBlanks() && (*at_ == '<' || open_ != &document_))
            if (!ReadNext()) return false;
        return open_ == &document_ && document_.FirstChild();
    }

private:
    static constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

    // False at the end.
    bool SkipBlanks() {
        at_ = at_ ? Library::SkipWhiteSpace(at_, encoding_) : nullptr;
        return at_ && *at_;
    }

    bool ReadNext() {
        if (*at_ != '<') return ReadLeaf(std::make_unique<TiXmlText>(""));
        if (open_ != &document_ && at_[1] == '/') return ReadEndTag();
        std::unique_ptr<TiXmlNode> node((open_->*&Library::Identify)(at_, encoding_));
        return node->ToElement() ? ReadTag(std::move(node)) : ReadLeaf(std::move(node));
    }

    // It may be the last one, and then leaves nothing to go on with.
    bool ReadLeaf(std::unique_ptr<TiXmlNode> node) {
        at_ = node->Parse(at_, nullptr, encoding_);
        if (document_.Error()) return false;
        if (open_ == &document_ && encoding_ == TIXML_ENCODING_UNKNOWN && node->ToDeclaration())
            encoding_ = EncodingOf(*node->ToDeclaration());
        const bool blank = node->ToText() && !node->ToText()->CDATA() &&
                           node->ValueStr().find_first_not_of(" \t\n\r\f\v") == std::string::npos;
        if (!blank) open_->LinkEndChild(node.release());
        return true;
    }

    static TiXmlEncoding EncodingOf(const TiXmlDeclaration& declaration) {
        const char* name = declaration.Encoding();
        const bool utf8 = !*name || strcasecmp(name, "utf-8") == 0 || strcasecmp(name, "utf8") == 0;
        return utf8 ? TIXML_ENCODING_UTF8 : TIXML_ENCODING_LEGACY;
    }

    bool ReadTag(std::unique_ptr<TiXmlNode> node) {
        TiXmlElement& element = *node->ToElement();
        std::string name;
        at_ = Library::ReadName(at_ + 1, &name, encoding_);
        element.SetValue(name);
        while (SkipBlanks() && *at_ != '>' && *at_ != '/')
            if (!ReadAttribute(element)) return false;
        if (!at_ || !*at_) return false;

        open_->LinkEndChild(node.release());
        if (*at_ == '/') return *++at_ == '>' && ++at_;
        ++at_;
        open_ = &element;
        return ++depth_ <= kDeepest;
    }

    bool ReadAttribute(TiXmlElement& element) {
        TiXmlAttribute attribute;
        at_ = attribute.Parse(at_, nullptr, encoding_);
        if (!at_ || element.Attribute(attribute.Name())) return false;
        element.SetAttribute(attribute.Name(), attribute.Value());
        return true;
    }

    bool ReadEndTag() {
        const std::string tag = "</" + open_->ValueStr();
        if (std::strncmp(at_, tag.c_str(), tag.size()) != 0) return false;
        at_ += tag.size();
        if (!SkipBlanks() || *at_ != '>') return false;
        ++at_;
        open_ = open_->Parent();
        --depth_;
        return true;
    }

    TiXmlDocument& document_;
    const char* at_;  // null at the end, and after a fault
    TiXmlEncoding encoding_ = TIXML_ENCODING_UNKNOWN;
    TiXmlNode* open_ = &document_;
    int depth_ = 0;
};

}  // namespace

bool CTXMLParser::Parse(TiXmlDocument& document, const std::string& text) {
    // The library takes a cut character for a whole one, and would go on behind the end.
    return Reader(document, (text + std::string(3, '\0')).c_str()).ReadAll();
}

}  // namespace SorvGame
