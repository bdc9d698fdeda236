/*
 * Reads the text of .scene and .data files into trees of ObjectNode and Value by recursive
 * descent. Each Parser method takes its piece of the grammar from m_At onwards and leaves m_At
 * behind it. Fail throws a SyntaxError from any depth, and Parse catches it, logs it and marks the
 * file. ParseScene and ParseData differ only in the method they start with; End then makes sure
 * that nothing is left over.
 */
#include "engine/assets/Value.h"
#include "engine/base/Log.h"
#include <charconv>
#include <cstring>

namespace {

struct SyntaxError {
    int line;
    std::string what;
};

// Holds only a view of the text, which must outlive the parser.
class Parser {
public:
    explicit Parser(std::string_view text)
        : m_Text(text)
    {
    }

    // The base and the braces are both optional. `Menu : "UI/Base" { +Image Title }` gives an
    // object Menu with that base, one component Image and one child Title.
    ObjectNode Object()
    {
        ObjectNode object;
        object.line = Line();
        object.name = Name();
        if (Take(':'))
            object.base = QuotedText();
        if (!Take('{'))
            return object;
        while (!Take('}')) {
            if (Take('+'))
                object.components.push_back(Component());
            else
                object.children.push_back(Object());
        }
        return object;
    }

    Value DataRecord()
    {
        std::string type = Name();
        Value record = Any();
        if (record.kind != Value::Kind::Record)
            Fail("expected {");
        // A record has no text of its own, so the type's name is kept there.
        record.text = type;
        return record;
    }

    void End()
    {
        if (!AtEnd())
            Fail(fmt::format("unexpected '{}' after the end", m_Text[m_At]));
    }

private:
    ObjectNode::Part Component()
    {
        ObjectNode::Part part;
        part.line = Line();
        part.type = Name();
        if (Take('{'))
            part.fields = Members();
        return part;
    }

    std::vector<Member> Members()
    {
        std::vector<Member> members;
        while (!Take('}')) {
            std::string name = Name();
            if (!Take(':'))
                Fail(fmt::format("expected : after {}", name));
            members.push_back({ std::move(name), Any() });
        }
        return members;
    }

    // Numbers and other bare words all stay words here, and are converted only when a field is
    // read. In quotes, "12" is a Text, which ToNumber refuses.
    Value Any()
    {
        Value value;
        value.line = Line();
        if (Take('[')) {
            value.kind = Value::Kind::List;
            while (!Take(']'))
                value.items.push_back(Any());
        } else if (Take('{')) {
            value.kind = Value::Kind::Record;
            value.members = Members();
        } else if (Peek() == '"') {
            value.kind = Value::Kind::Text;
            value.text = QuotedText();
        } else {
            value.text = Name();
        }
        return value;
    }

    std::string Name()
    {
        Skip();
        size_t start = m_At;
        // strchr also finds the zero that ends its list, so a zero byte stops a name too.
        while (m_At < m_Text.size() && !isspace((unsigned char)m_Text[m_At]) && !strchr("{}[]:\"#", m_Text[m_At]))
            ++m_At;
        // A name is never empty. This also ends the loops that wait for a closing bracket: when
        // the text runs out, their next turn comes here and throws.
        if (start == m_At)
            Fail(
                AtEnd() ? std::string("unexpected end, a } is missing") : fmt::format("unexpected '{}'", m_Text[m_At]));
        return std::string(m_Text.substr(start, m_At - start));
    }

    std::string QuotedText()
    {
        if (!Take('"'))
            Fail("expected a text in quotes");
        std::string text;
        for (; m_At < m_Text.size() && m_Text[m_At] != '"'; ++m_At) {
            // Blames a forgotten quote on the line where the text starts, not on some later quote
            // or the end of the file.
            if (m_Text[m_At] == '\n')
                Fail("a text must end on its line");
            if (m_Text[m_At] == '\\' && m_At + 1 < m_Text.size()) {
                ++m_At;
                // `\n` becomes a line break; any other character after a backslash stands for
                // itself, so `\"` puts a quote in the text.
                text += m_Text[m_At] == 'n' ? '\n' : m_Text[m_At];
            } else {
                text += m_Text[m_At];
            }
        }
        if (m_At == m_Text.size())
            Fail("a text does not end");
        ++m_At;
        return text;
    }

    void Skip()
    {
        for (; m_At < m_Text.size(); ++m_At) {
            if (m_Text[m_At] == '#')
                while (m_At < m_Text.size() && m_Text[m_At] != '\n')
                    ++m_At;
            // A comment may run to the very end of the text. Returning here avoids a read past it
            // and keeps the loop from moving m_At beyond the size.
            if (m_At == m_Text.size())
                return;
            if (m_Text[m_At] == '\n')
                ++m_Line;
            else if (!isspace((unsigned char)m_Text[m_At]))
                return;
        }
    }
    bool AtEnd()
    {
        Skip();
        return m_At >= m_Text.size();
    }
    // The zero at the end matches none of the characters that Take is asked for, so callers need
    // no check of their own.
    char Peek() { return AtEnd() ? '\0' : m_Text[m_At]; }
    bool Take(char c)
    {
        if (Peek() != c)
            return false;
        ++m_At;
        return true;
    }
    // Skips blanks first, so that the line is that of the coming token and not of the one before.
    int Line()
    {
        Skip();
        return m_Line;
    }
    [[noreturn]] void Fail(std::string what) { throw SyntaxError { m_Line, std::move(what) }; }

    std::string_view m_Text;
    size_t m_At = 0;
    int m_Line = 1;
};

// Never returns null: after an error the file still comes back with its path, and callers must
// look at good before they use its contents.
std::unique_ptr<ParsedFile> Parse(std::string path, std::string_view text, auto read)
{
    auto file = std::make_unique<ParsedFile>();
    file->path = std::move(path);
    try {
        Parser parser(text);
        read(*file, parser);
        parser.End();
    } catch (const SyntaxError& error) {
        file->good = false;
        Log::Error("{}:{}: {}", file->path, error.line, error.what);
    }
    return file;
}

}

std::unique_ptr<ParsedFile> ParsedFile::ParseScene(std::string path, std::string_view text)
{
    return Parse(std::move(path), text, [](ParsedFile& file, Parser& parser) { file.root = parser.Object(); });
}

std::unique_ptr<ParsedFile> ParsedFile::ParseData(std::string path, std::string_view text)
{
    return Parse(std::move(path), text, [](ParsedFile& file, Parser& parser) { file.record = parser.DataRecord(); });
}

bool Value::ToNumber(double& number) const
{
    if (kind != Kind::Word)
        return false;
    const char* end = text.data() + text.size();
    auto [rest, error] = std::from_chars(text.data(), end, number);
    // The whole word must be used up: "12px" stops at the p and is no number, though number has
    // been set to 12 by then.
    return error == std::errc() && rest == end;
}
