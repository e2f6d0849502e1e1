/*
 * Expands a template into a tree of Sketches, each with its parts and an ordered list of settings.
 * The work is recursive: fill lays the base and then the file's own body into one object, and
 * fillBody sorts the elements into changes, parts and children, whose templates are filled in
 * turn. A Scope carries the parameters of the file being laid. When a change gives a nested
 * template's parameter a new value, it is noted in the Revisions, and expand drops the tree and
 * builds it again until a pass notes nothing new.
 */
#include "engine/templates/Sketch.h"

#include <deque>

#include "engine/base/Error.h"
#include "engine/theme/Theme.h"

namespace engine {
namespace {

constexpr int DeepestNesting = 40;  // beyond it templates are made from themselves

using Attributes = std::vector<Written::Member>;

// Answers the first entry of the name, or null. The pointer leads into the vector, so it must not
// be kept while entries are added or erased.
Written* findAttribute(Attributes& attributes, std::string_view name) {
    for (auto& [key, value] : attributes)
        if (key == name) return &value;
    return nullptr;
}

/// The body of one file while it is laid into an object.
struct Scope {
    const Markup& file;
    Sketch& root;
    // Searched from the front, so an earlier entry hides a later one of the same name. Repeats
    // rely on this for their index.
    Attributes parameters;
};

/// Parameters of nested templates that <change> elements give anew. They are known only once everything stands, so the
/// expansion starts again with them.
struct Revisions {
    struct Entry {
        std::string change;  // the element that asks for it
        std::string name;
        Written value;
        // An origin and not a pointer, because the Sketches of one pass are gone in the next.
        // revise finds the new object by it.
        std::string root;  // origin of the object where the value's paths start
    };
    std::map<std::string, std::vector<Entry>> byOrigin;
    bool grew = false;

    // Each pass meets the same changes again. An entry counts as growth only if this origin has
    // none yet from that change for that name, which lets the passes come to an end. The value
    // noted first stays.
    void add(const std::string& origin, Entry entry) {
        auto& entries = byOrigin[origin];
        for (const Entry& known : entries)
            if (known.change == entry.change && known.name == entry.name) return;
        entries.push_back(std::move(entry));
        grew = true;
    }
};

class Expansion {
public:
    Expansion(MarkupSource& source, Problems& problems, Revisions& revisions)
        : source_(source), problems_(problems), revisions_(revisions) {}

    /// Lays a template into an object; `given` are the attributes of the element that uses it. Answers those that are
    /// no parameters: they are fields, and the user sets them afterwards, so that they hold over what the template
    /// says.
    Attributes fill(Sketch& object, const std::string& address, Attributes given, const FilePlace& user) {
        const Markup* file = source_.markup(address);
        if (!file) {
            problems_.add(user, "no template \"" + address + "\"");
            return {};
        }
        // Bases and nested templates both count, so the fill that would be the 41st open at once
        // throws.
        if (++depth_ > DeepestNesting) throw InputError(user.text() + ": \"" + address + "\" is made from itself");
        Scope scope{*file, object, {}};
        Attributes rest = readParameters(scope, given);
        // The base is laid first, so that this file's fields and body come after it in the
        // settings. It keeps what are its parameters and answers the rest.
        if (const pugi::xml_attribute base = file->root().attribute("from"))
            rest = fill(object, base.value(), std::move(rest), file->place(file->root()));
        Attributes own, users;
        // readParameters has taken the parameters out of given, so what is left there are the
        // user's fields. If the root says width 5 and the user 7, rest holds just the 7, which is
        // handed back. Without the user's, the 5 is set here, before the body.
        for (auto& entry : rest) (findAttribute(given, entry.first) ? users : own).push_back(std::move(entry));
        setFields(object, std::move(own));
        Sketch* slot = nullptr;
        fillBody(object, file->root(), scope, slot);
        // Opened after the body, because addChild puts children into an open slot. The file's own
        // children stay where they are written, while those of a derived template or of a user go
        // into the slot.
        if (slot) object.slot = slot;
        --depth_;
        return users;
    }

private:
    static void setFields(Sketch& object, Attributes fields) {
        // Part -1 is the object itself; other numbers are indices into its parts.
        for (auto& [key, value] : fields) object.settings.push_back({-1, std::move(key), std::move(value)});
    }

    // Splits what the root and its user say into the file's own parameters and what goes on to the base. A
    // parameter of this file goes on too when the user gave it: the base may know it as well.
    Attributes readParameters(Scope& scope, Attributes& given) {
        Attributes rest;
        for (pugi::xml_attribute attribute : scope.file.root().attributes()) {
            const std::string name = attribute.name();
            if (name == "from") continue;
            // Only the parameters gathered so far are known here, so a default may use an
            // attribute that stands before it on the root, not one after it.
            Written value = written(attribute.value(), scope, scope.file.place(scope.file.root()));
            if (!scope.file.isParameter(name)) {
                if (!findAttribute(given, name)) rest.emplace_back(name, std::move(value));
                continue;
            }
            if (const Written* own = findAttribute(given, name)) value = *own;
            // Copied for the base before the next step moves the value away.
            if (knows(baseOf(scope.file), name)) rest.emplace_back(name, value);
            scope.parameters.emplace_back(name, std::move(value));
            // If it stayed, fill would hand the parameter back as a field of the user.
            std::erase_if(given, [&](const auto& entry) { return entry.first == name; });
        }
        rest.insert(rest.end(), given.begin(), given.end());
        return rest;
    }

    const Markup* baseOf(const Markup& file) {
        const pugi::xml_attribute from = file.root().attribute("from");
        return from ? source_.markup(from.value()) : nullptr;
    }

    /// Whether the parameter is one of the file's or of what it builds on.
    bool knows(const Markup* file, const std::string& parameter) {
        // The bound ends the walk when files build on each other in a circle.
        for (int depth = 0; file && depth < DeepestNesting; ++depth) {
            // Being used as $name is not enough, since that may also mean a theme length or the
            // index of a repeat. The root must have the attribute too.
            if (file->isParameter(parameter) && file->root().attribute(parameter.c_str())) return true;
            file = baseOf(*file);
        }
        return false;
    }

    void fillBody(Sketch& object, pugi::xml_node body, Scope& scope, Sketch*& slot) {
        // Counted anew for each body, so the first element of a type in a derived template meets
        // the first inherited component of that type.
        std::map<std::string_view, int> partCounts;
        for (pugi::xml_node element : body.children()) {
            const std::string_view tag = element.name();
            if (element.type() != pugi::node_element) {
                problems_.add(scope.file.place(element), "a text stands between the elements");
            } else if (!isWanted(element, scope)) {
                // Left out before anything is counted, so an unwanted component takes no number.
                // For an element with a repeat the condition is read once, before its index
                // exists.
                continue;
            } else if (tag == "change") {
                change(object, element, scope, slot);
            } else if (std::isupper(uint8_t(tag[0]))) {
                addPart(object, element, scope, partCounts[tag]++);
            } else {
                addChildren(object, element, scope, slot);
            }
        }
    }

    // Empty, "false", "0" and "none" mean no, everything else yes, in exactly this spelling. With
    // big given as "0", if="$big" leaves the element out and unless="$big" keeps it. With both
    // attributes, both must agree.
    bool isWanted(pugi::xml_node element, const Scope& scope) {
        const auto holds = [&](pugi::xml_attribute condition) {
            const std::string text = written(condition.value(), scope, scope.file.place(element)).text;
            return !text.empty() && text != "false" && text != "0" && text != "none";
        };
        const pugi::xml_attribute wanted = element.attribute("if");
        const pugi::xml_attribute unwanted = element.attribute("unless");
        return (!wanted || holds(wanted)) && (!unwanted || !holds(unwanted));
    }

    void change(Sketch& object, pugi::xml_node element, Scope& scope, Sketch*& slot) {
        const FilePlace place = scope.file.place(element);
        const std::string path = written(element.attribute("path").value(), scope, place).text;
        Sketch* target = path.empty() ? nullptr : object.find(path);
        // The path finds only what has been laid so far, so a <change> has to come after the
        // object it means.
        if (!target) return problems_.add(place, "nothing to change at \"" + path + "\"");
        const Markup* file = target->address.empty() ? nullptr : source_.markup(target->address);
        for (auto& [key, value] : attributes(element, scope)) {
            if (key == "path") continue;
            // The target's template has already used its parameters, so a new value must wait for
            // the next pass. A field can simply join the settings, where it follows what the
            // template set.
            if (knows(file, key))
                revisions_.add(target->origin, {originOf(element, scope), key, std::move(value), scope.root.origin});
            else
                target->settings.push_back({-1, std::move(key), std::move(value)});
        }
        fillBody(*target, element, scope, slot);
    }

    // The n-th element of a type means the n-th such component; what is inherited is changed, not doubled.
    void addPart(Sketch& object, pugi::xml_node element, Scope& scope, int count) {
        const std::string type = element.name();
        int part = -1;
        // With one inherited Image and two <Image> elements, the first comes with count 0 and
        // finds the inherited one. The second comes with count 1, passes over it, finds no other
        // and adds a component.
        for (size_t i = 0; i < object.parts.size() && part < 0; ++i)
            if (object.parts[i].type == type && count-- == 0) part = int(i);
        if (part < 0) {
            part = int(object.parts.size());
            object.parts.push_back({type, scope.file.place(element)});
        }
        for (auto& [field, value] : record(element, scope).byField())
            object.settings.push_back({part, std::move(field), std::move(value)});
    }

    void addChildren(Sketch& object, pugi::xml_node element, Scope& scope, Sketch*& slot) {
        const pugi::xml_attribute repeat = element.attribute("repeat");
        if (!repeat) return addChild(object, element, scope, slot);
        const FilePlace place = scope.file.place(element);
        // Read once, outside the loop. A text that is no number gives 0, and then, as with a
        // negative count, there are no children.
        const int count = std::atoi(written(repeat.value(), scope, place).text.c_str());
        const auto number = [&](int value) { return Written{std::to_string(value), place, &scope.root, {}, false}; };
        for (int i = 0; i < count; ++i) {
            auto& parameters = scope.parameters;
            // Put in front so that they hide an outer repeat's pair, which shows again once these
            // are erased. A repeat of 3 gives index 0, 1, 2 and number 1, 2, 3.
            parameters.insert(parameters.begin(), {{"index", number(i)}, {"number", number(i + 1)}});
            addChild(object, element, scope, slot, i);
            parameters.erase(parameters.begin(), parameters.begin() + 2);
        }
    }

    void addChild(Sketch& parent, pugi::xml_node element, Scope& scope, Sketch*& slot, int repetition = 0) {
        // Inside a template's own body its slot is not yet open.
        Sketch& place = parent.slot ? *parent.slot : parent;
        Sketch& child = *place.children.emplace_back(std::make_unique<Sketch>());
        child.parent = &place;
        child.root = &scope.root;
        child.place = scope.file.place(element);
        // Built from the chain of elements and repetitions that led here, so the same object has
        // the same origin in every pass. Revisions are looked up by it.
        child.origin = parent.origin + originOf(element, scope) + "#" + std::to_string(repetition);
        Attributes given = attributes(element, scope);
        // Has to come before fill, which takes the parameters from given.
        revise(child, given);
        const Written* name = findAttribute(given, "name");
        child.isNamed = name != nullptr;
        child.name = name ? name->text : element.name();
        child.isNext = child.name.ends_with("[]");
        // With the counter for "row[]" at 2, the name becomes "row[2]" and the counter 3. The
        // counters belong to the root, so the numbers run on through all of the file's body, not
        // per parent.
        if (child.isNext) child.name.insert(child.name.size() - 1, std::to_string(scope.root.counters[child.name]++));
        const auto isOwn = [](const auto& entry) {
            return entry.first == "name" || entry.first == "slot" || entry.first == "from";
        };
        const Written* from = findAttribute(given, "from");
        child.address = element.name();
        // Any other tag is itself the address of a template. An object without "from" starts out
        // empty.
        if (child.address == "object") child.address = from ? from->text : "";
        std::erase_if(given, isOwn);
        if (!child.address.empty()) given = fill(child, child.address, std::move(given), child.place);
        setFields(child, std::move(given));
        // The presence of the attribute counts, whatever its value. If several elements have it,
        // the one laid last becomes the slot.
        if (element.attribute("slot")) slot = &child;
        fillBody(child, element, scope, slot);
    }

    static std::string originOf(pugi::xml_node element, const Scope& scope) {
        // The offset tells apart elements that stand on one line.
        return "/" + scope.file.place(element).text() + "+" + std::to_string(element.offset_debug());
    }

    void revise(const Sketch& object, Attributes& given) const {
        const auto found = revisions_.byOrigin.find(object.origin);
        if (found == revisions_.byOrigin.end()) return;
        for (const Revisions::Entry& entry : found->second) {
            Written value = entry.value;
            // The noted pointer belongs to a tree that is gone. Climbing from the parent finds the
            // object of that origin in this tree, and ends at the topmost one if none matches. A
            // later entry for the same name replaces an earlier one.
            for (value.root = object.parent; value.root->parent && value.root->origin != entry.root;)
                value.root = value.root->parent;
            if (Written* known = findAttribute(given, entry.name))
                *known = std::move(value);
            else
                given.emplace_back(entry.name, std::move(value));
        }
    }

    Attributes attributes(pugi::xml_node element, const Scope& scope) {
        Attributes read;
        const FilePlace place = scope.file.place(element);
        for (pugi::xml_attribute attribute : element.attributes()) {
            const std::string_view name = attribute.name();
            // These steer the expansion and must not end up as fields.
            if (name == "if" || name == "unless" || name == "repeat") continue;
            read.emplace_back(name, written(attribute.value(), scope, place));
        }
        return read;
    }

    Written record(pugi::xml_node element, const Scope& scope) {
        Written value{{}, scope.file.place(element), &scope.root, attributes(element, scope), true};
        // Elements inside become members after the attributes, each a record of its own, to any
        // depth.
        for (pugi::xml_node member : element.children())
            if (member.type() == pugi::node_element && isWanted(member, scope))
                value.members.emplace_back(member.name(), record(member, scope));
        return value;
    }

    /// Puts parameters in. One that is the whole value keeps its own place and paths.
    Written written(std::string_view text, const Scope& scope, const FilePlace& place) {
        Written value{{}, place, &scope.root, {}, false};
        eachParameter(text, [&](std::string_view before, std::string_view name) {
            value.text += before;
            if (name.empty()) return;
            const Written given = parameter(name, scope, place);
            // Only "$name" alone passes the value on whole, with its members. "${name}" is longer
            // than that, so it gives just its text, as in "Hi ${who}!", which is joined from three
            // pieces.
            if (text[0] == '$' && text.size() == name.size() + 1)
                value = given;
            else
                value.text += given.text;
        });
        return value;
    }

    /// A parameter of the file, else a length of the theme.
    Written parameter(std::string_view name, const Scope& scope, const FilePlace& place) {
        const auto found = std::find_if(scope.parameters.begin(), scope.parameters.end(),
                                        [&](const auto& entry) { return entry.first == name; });
        if (found != scope.parameters.end()) return found->second;
        Written length{{}, place, &scope.root, {}, false};
        const float* size = has<Theme>() ? the<Theme>().findSize(name) : nullptr;
        // The fraction is cut off: 12.7 becomes "12". An unknown name is reported and leaves an
        // empty text, so the expansion can go on and find more problems.
        if (size)
            length.text = std::to_string(int(*size));
        else
            problems_.add(place, "neither <template> nor the theme knows $" + std::string(name));
        return length;
    }

    MarkupSource& source_;
    Problems& problems_;
    Revisions& revisions_;
    int depth_ = 0;
};

}  // namespace

// Gathers records of one name into a single value. A color attribute and two <key> elements give
// two fields: color, and key with two members. A plain value gets an entry of its own.
std::vector<Written::Member> Written::byField() const {
    std::vector<Written::Member> fields;
    for (const auto& [name, value] : members) {
        // Looked up anew for each member, since adding a field may move the others.
        Written* known = findAttribute(fields, name);
        if (!value.isRecord) {
            fields.emplace_back(name, value);
        } else {
            if (!known) known = &fields.emplace_back(name, Written{{}, value.place, value.root, {}, false}).second;
            known->members.emplace_back(name, value);
        }
    }
    return fields;
}

// Searches level by level, so a child wins over a grandchild of the same name, and among equals
// the earlier one. The object itself is never the answer.
Sketch* Sketch::nearest(std::string_view wanted) {
    std::deque<Sketch*> level{this};
    while (!level.empty()) {
        Sketch* next = level.front();
        level.pop_front();
        if (next != this && next->name == wanted) return next;
        for (const auto& child : next->children) level.push_back(child.get());
    }
    return nullptr;
}

// Each name is searched below the object found before, at any depth: "list/title" takes the
// nearest list and then the nearest title under it. An empty path gives the object itself, a name
// not found null.
Sketch* Sketch::find(std::string_view path) {
    Sketch* found = this;
    while (found && !path.empty()) {
        const size_t slash = std::min(path.find('/'), path.size());
        found = found->nearest(path.substr(0, slash));
        // After the last name there is no slash to skip, and the limit keeps the removal within
        // the text.
        path.remove_prefix(std::min(slash + 1, path.size()));
    }
    return found;
}

// Joins all lines into one error, so that an author sees every problem at once. Without lines it
// does nothing.
void Problems::throwAny() const {
    if (lines_.empty()) return;
    std::string all;
    for (const std::string& line : lines_) all.append(all.empty() ? "" : "\n").append(line);
    throw InputError(all);
}

// Each pass starts from an empty tree but keeps the revisions of those before. A change inside a
// template that itself appears only through a revision is thus found one pass later.
std::unique_ptr<Sketch> expand(const std::string& address, MarkupSource& source, Problems& problems) {
    Revisions revisions;
    while (true) {
        auto root = std::make_unique<Sketch>();
        root->name = root->address = address;
        if (const Markup* file = source.markup(address)) root->place = file->place(file->root());
        // Problems of a dropped pass go with it, so none is reported twice. The last pass replaces
        // whatever the caller's list held.
        Problems found;
        revisions.grew = false;
        Expansion(source, found, revisions).fill(*root, address, {}, root->place);
        if (revisions.grew) continue;
        problems = std::move(found);
        return root;
    }
}

}  // namespace engine
