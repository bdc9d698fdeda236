#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// A value as it stands in a .scene or .data file: a word, a "text", a [ list ] or a { record }.
struct Value {
    enum class Kind { Word, Text, List, Record };

    Kind kind = Kind::Word;
    int line = 0;
    std::string text;
    std::vector<Value> items;
    std::vector<struct Member> members;

    bool IsWord(std::string_view word) const { return kind == Kind::Word && text == word; }
    bool IsSingle() const { return kind == Kind::Word || kind == Kind::Text; }
    bool ToNumber(double& number) const; // false where it is none
};

struct Member {
    std::string name;
    Value value;
};

// An object as written in a file: its components, its children, and the template it starts from.
struct ObjectNode {
    struct Part {
        std::string type;
        int line = 0;
        std::vector<Member> fields;
    };

    std::string name, base;
    int line = 0;
    std::vector<Part> components;
    std::vector<ObjectNode> children;
};

// One parsed file. A syntax error is logged with its line, and the file is then no good.
struct ParsedFile {
    std::string path; // as shown in errors: "Prefab/UI/UI_HQ.scene"
    bool good = true;
    ObjectNode root; // of a .scene file
    Value record; // of a .data file, its text being the type's name

    static std::unique_ptr<ParsedFile> ParseScene(std::string path, std::string_view text);
    static std::unique_ptr<ParsedFile> ParseData(std::string path, std::string_view text);
};
