#pragma once
#include <map>
#include <memory>

#include "engine/templates/Markup.h"

namespace engine {

struct Sketch;

/// The value of a field as written: a text, or child elements for records and lists of them.
struct Written {
    std::string text;
    FilePlace place;
    Sketch* root = nullptr;  // what paths in it start from
    /// Of a record: its attributes and child elements. Of a field written as child elements: one for each of them.
    struct Member;
    std::vector<Member> members;
    bool isRecord = false;

    /// A record's fields, child elements of one name taken together.
    std::vector<Member> byField() const;
};

struct Written::Member {
    Member(std::string_view name, Written value) : first(name), second(std::move(value)) {}

    std::string first;
    Written second;
};

/// An object while its template is put together from all files that have a say in it.
struct Sketch {
    struct Part {
        std::string type;
        FilePlace place;
    };
    struct Setting {
        int part = -1;  // index of the component; -1: the first one that has the field
        std::string field;
        Written value;
    };

    std::string name;
    bool isNamed = false;  // by the author, not after its template
    bool isNext = false;   // its name ended with "[]"
    std::string address;   // of the template that it is made from; none for plain objects
    std::string origin;    // which elements led to it: the same in every expansion
    FilePlace place;
    Sketch* parent = nullptr;
    Sketch* root = nullptr;  // of the file that wrote it
    Sketch* slot = nullptr;  // takes the children that users of the template add
    std::vector<Part> parts;
    std::vector<Setting> settings;  // later ones win
    std::vector<std::unique_ptr<Sketch>> children;
    std::map<std::string, int, std::less<>> counters;  // for names that end in "[]"
    int index = -1;                                    // in the plan

    /// By a path whose every step names the nearest such object below the one before.
    Sketch* find(std::string_view path);
    Sketch* nearest(std::string_view name);
};

/// What is wrong with a template; all of it is reported at once.
class Problems {
public:
    void add(const FilePlace& place, const std::string& what) { lines_.push_back(place.text() + ": " + what); }
    void throwAny() const;

private:
    std::vector<std::string> lines_;
};

/// Where the expansion finds the files.
class MarkupSource {
public:
    virtual ~MarkupSource() = default;
    virtual const Markup* markup(const std::string& address) = 0;  ///< none when there is no such template
};

/// Puts a template together: what it builds on, nested ones, parameters, changes.
std::unique_ptr<Sketch> expand(const std::string& address, MarkupSource& source, Problems& problems);

}  // namespace engine
