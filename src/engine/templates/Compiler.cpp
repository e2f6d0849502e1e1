/*
 * Turns a tree of sketches, whose values are still text, into the flat list of nodes of a plan.
 * compile() numbers the objects and makes a draft for each component, reads the settings into
 * typed values, binds named objects to fields of components above them, checks what is still
 * missing and moves the drafts into the nodes. Targets and wires refer to objects and components
 * by index, so the numbering must be finished before a setting is read. A Mistake costs one
 * setting, is reported with its place, and the rest is still compiled.
 */
#include "engine/templates/Compiler.h"

#include <charconv>
#include <deque>
#include <unordered_map>

#include "engine/base/TypeName.h"
#include "engine/reflect/MathTypes.h"

namespace engine {
namespace {

/// One spare component of a type, to try values on.
struct Prototype {
    Ref<Component> component;
    void* record = nullptr;
    std::vector<const FieldInfo*> absentLists;  // that the constructor leaves so
};

const Prototype& prototypeOf(const ComponentType& type) {
    // Never destroyed: components may ask for services that are gone at the program's end.
    static auto& known = *new std::unordered_map<const ComponentType*, Prototype>;
    Prototype& prototype = known[&type];
    if (!prototype.component.raw()) {
        prototype.component = type.create();
        prototype.record = type.address(*prototype.component.raw());
        // The absent lists are noted before any value is tried on, because later reads write into
        // this same record.
        for (const FieldInfo& field : type.record().fields)
            if (field.type->kind == Kind::List && field.type->absent(field.in(prototype.record)))
                prototype.absentLists.push_back(&field);
    }
    return prototype;
}

/// A mistake in one value; the rest of the template is still read.
struct Mistake {
    std::string what;
};

std::string_view trim(std::string_view text) {
    const size_t first = text.find_first_not_of(" \t\n");
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\n") - first + 1);
}

template <class Visit>
void eachPiece(std::string_view text, char separator, Visit visit) {
    // Ends when only blanks are left: "a,b, " gives two pieces, but "a,,b" gives three, the middle
    // one empty.
    while (!trim(text).empty()) {
        const size_t end = std::min(text.find(separator), text.size());
        visit(trim(text.substr(0, end)));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

/// Cuts the first word off.
std::string_view takeWord(std::string_view& text) {
    text = trim(text);
    const size_t end = std::min(text.find_first_of(" \t\n"), text.size());
    const std::string_view word = text.substr(0, end);
    text = trim(text.substr(end));
    return word;
}

std::string inQuotes(std::string_view text) { return '"' + std::string(text) + '"'; }

std::string plainName(const TypeInfo& type) {
    std::string name = typeName(*type.type);  // such as engine::Ref<engine::Button>
    // Without the closing brackets, what follows the last ":" or "<" is the innermost name, here
    // Button. If there is neither, npos + 1 is 0 and the whole name stays.
    name.erase(std::remove(name.begin(), name.end(), '>'), name.end());
    return name.substr(name.find_last_of(":<") + 1);
}

int64_t readInteger(const TypeInfo& type, const std::string& text) {
    if (type.kind == Kind::Flag) {
        if (text == "true" || text == "1") return 1;
        if (text == "false" || text == "0") return 0;
        throw Mistake{inQuotes(text) + " is neither true nor false"};
    }
    // A text that names no value of the enum goes on to the number below, so an enum may also be
    // written as a number within its range.
    if (type.kind == Kind::Enum && type.enumeration)
        if (const auto value = type.enumeration()->value(text)) return *value;
    int64_t value = 0;
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), value);
    // from_chars stops at the first character that doesn't fit, so "12px" would pass as 12 if the
    // end weren't compared.
    if (problem != std::errc() || end != text.data() + text.size())
        throw Mistake{inQuotes(text) + (type.kind == Kind::Enum ? " is no " + plainName(type) : " is no whole number")};
    // The upper limit is compared unsigned and for positive values only: -1 as uint64_t would be
    // the largest number there is.
    if (value < type.lowest || (value > 0 && uint64_t(value) > type.highest)) throw Mistake{text + " is out of range"};
    return value;
}

double readNumber(const std::string& text) {
    double value = 0;
    const auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (problem != std::errc() || end != text.data() + text.size()) throw Mistake{inQuotes(text) + " is no number"};
    return value;
}

Value* findMember(Value::Members& members, const FieldInfo& field) {
    // Fields are told apart by address, so both sides must come from the same record description.
    for (auto& [known, value] : members)
        if (known == &field) return &value;
    return nullptr;
}

Value& memberOf(Value::Members& members, const FieldInfo& field) {
    if (Value* known = findMember(members, field)) return *known;
    return members.emplace_back(&field, Value{field.type, {}}).second;
}

/// Walks "field[2].part" from the field's value to the reference it names; makes items and members on the way.
Value* descend(Value& field, std::string_view steps) {
    Value* value = &field;
    // For "[2].part" on an unset list, three unset items are made, the third becomes a record with
    // the member part, and that member's value is answered. An empty path answers the field
    // itself. In both cases the value must be a SceneThing.
    while (!steps.empty()) {
        if (steps[0] == '[' && value->type->kind == Kind::List) {
            size_t index = 0;
            const auto end = std::from_chars(steps.data() + 1, steps.data() + steps.size(), index).ptr;
            steps.remove_prefix(std::min(size_t(end - steps.data()) + 1, steps.size()));
            if (value->isUnset()) value->content = std::vector<Value>();
            // A list whose setting failed holds a Target instead of items, so nothing can be bound
            // inside it.
            auto* items = std::get_if<std::vector<Value>>(&value->content);
            if (!items) return nullptr;
            while (items->size() <= index) items->push_back({&value->type->element(), {}});
            value = &(*items)[index];
        } else if (steps[0] == '.' && value->type->record) {
            const size_t end = std::min(steps.find_first_of("[.", 1), steps.size());
            const FieldInfo* member = value->type->record().find(steps.substr(1, end - 1));
            if (!member) return nullptr;
            steps.remove_prefix(end);
            if (value->isUnset()) value->content = Value::Members();
            auto* members = std::get_if<Value::Members>(&value->content);
            if (!members) return nullptr;
            value = &memberOf(*members, *member);
        } else {
            return nullptr;
        }
    }
    return value->type->kind == Kind::SceneThing ? value : nullptr;
}

bool holdsReferences(const TypeInfo& type) {
    if (type.kind == Kind::List) return holdsReferences(type.element());
    // Records and references count without a look inside, which also keeps a type that refers to
    // itself from recursing forever.
    return type.kind == Kind::SceneThing || type.kind == Kind::Record || type.kind == Kind::Reference;
}

/// Most fields are plain and always complete: windows have thousands of them.
bool canLackSomething(const FieldInfo& field) {
    // Being optional frees a field from both demands, the least number of entries and the
    // references within.
    const bool hasLeast = field.type->kind == Kind::List && field.type->lowest > 0;
    return !field.optional && (hasLeast || holdsReferences(*field.type));
}

}  // namespace

void TemplateCompiler::compile(Sketch& root) {
    number(root);
    // One entry beyond the last object, so that firstDraft_[i] to firstDraft_[i + 1] spans the
    // drafts of every object. Three objects with 2, 0 and 1 components give 0, 2, 2, 3.
    firstDraft_.push_back(int(drafts_.size()));
    plan_.nodes_.resize(objects_.size());
    for (const Sketch* object : objects_) readSettings(*object);
    // Binding fills only what is unset, so the order decides who wins: first the written settings,
    // then names within a file, last the names from nested files.
    for (const bool outward : {false, true})
        for (Sketch* object : objects_) bindByName(*object, outward);
    for (Draft& draft : drafts_) complete(draft);
    finish();
}

void TemplateCompiler::number(Sketch& object) {
    // An object takes its index before its children do, so parents come first in the plan.
    object.index = int(objects_.size());
    objects_.push_back(&object);
    firstDraft_.push_back(int(drafts_.size()));
    for (const Sketch::Part& part : object.parts) {
        const ComponentType* type = ComponentTypes::find(part.type);
        if (!type) problems_.add(part.place, "no component type " + inQuotes(part.type));
        // A component of unknown type gets a draft too, with a null type. Otherwise the part
        // numbers in the settings would point to the wrong one; whoever walks the drafts has to
        // skip it.
        drafts_.push_back({type, part.place, object.index, true, {}});
    }
    for (const auto& child : object.children) number(*child);
}

std::span<TemplateCompiler::Draft> TemplateCompiler::drafts(const Sketch& object) {
    const size_t first = size_t(firstDraft_[size_t(object.index)]);
    // The span points into drafts_, so it may be taken only after number() has gone through the
    // whole tree.
    return std::span(drafts_).subspan(first, size_t(firstDraft_[size_t(object.index) + 1]) - first);
}

void TemplateCompiler::readSettings(const Sketch& object) {
    for (const Sketch::Setting& setting : object.settings) {
        try {
            set(object, setting);
        } catch (const Mistake& mistake) {
            const Draft* draft = setting.part < 0 ? nullptr : &drafts(object)[size_t(setting.part)];
            const std::string owner = draft && draft->type ? draft->type->name + "." : "";
            problems_.add(setting.value.place, owner + setting.field + ": " + mistake.what);
        }
    }
}

void TemplateCompiler::set(const Sketch& object, const Sketch::Setting& setting) {
    const std::span<Draft> parts = drafts(object);
    const std::string& name = setting.field;
    if (setting.part >= 0) {
        Draft& draft = parts[size_t(setting.part)];
        // An unknown type was already reported by number(), so settings on it pass in silence.
        if (draft.type && !setOnPart(draft, name, setting.value)) throw Mistake{"there is no such field"};
        return;
    }
    // Without a part number the object's own settings go first, then its components in order, and
    // the first with such a field takes the value. "Button.text" asks only components of type
    // Button for text.
    if (setOnObject(object, name, setting.value)) return;
    const size_t dot = name.find('.');
    const std::string_view type = dot == name.npos ? std::string_view() : std::string_view(name).substr(0, dot);
    const std::string field = dot == name.npos ? name : name.substr(dot + 1);
    bool allKnown = true;
    for (Draft& draft : parts) {
        allKnown = allKnown && draft.type;
        if (draft.type && (type.empty() || draft.type->name == type) && setOnPart(draft, field, setting.value)) return;
    }
    // As long as one type is unknown, the field might belong to it, and a second report would
    // mislead.
    if (allKnown) throw Mistake{"no component of " + inQuotes(object.name) + " has this field"};
}

bool TemplateCompiler::setOnObject(const Sketch& object, const std::string& name, const Written& written) {
    Template::Node& node = plan_.nodes_[size_t(object.index)];
    const auto numbers = [&](vec3& value) {
        if (!readNumbers(written.text, &value.x, 3))
            throw Mistake{"needs three numbers, not " + inQuotes(written.text)};
    };
    if (name == "active") {
        node.active = readInteger(typeInfo<bool>(), written.text) != 0;
    } else if (name == "layer") {
        node.layer = layerNamed(written.text);
    } else if (name == "position") {
        numbers(node.position);
    } else if (name == "rotation") {
        vec3 degrees;
        numbers(degrees);
        node.rotation = fromDegrees(degrees);
    } else if (name == "scale") {
        float all = 1;
        // One number scales all axes alike, so "2" gives 2, 2, 2; otherwise three are needed.
        readNumbers(written.text, &all, 1) ? static_cast<void>(node.scale = vec3(all)) : numbers(node.scale);
    } else {
        return false;
    }
    return true;
}

bool TemplateCompiler::setOnPart(Draft& draft, const std::string& name, const Written& written) {
    const FieldInfo* field = draft.type->record().find(name);
    // A component's own field called "enabled" goes before the switch that each draft has.
    if (!field && name == "enabled") {
        draft.enabled = readInteger(typeInfo<bool>(), written.text) != 0;
        return true;
    }
    if (!field) return false;
    // The spare component only serves to try the text on; the value that counts is kept in the
    // draft.
    void* scratch = field->in(prototypeOf(*draft.type).record);
    Value& member = memberOf(draft.fields, *field);
    member.content = Target();  // after a mistake it must not count as missing too
    member = read(*field->type, written, scratch, draft);
    return true;
}

Value TemplateCompiler::read(const TypeInfo& type, const Written& written, void* scratch, const Draft& owner) {
    switch (type.kind) {
        case Kind::List:
            return readList(type, written, scratch, owner);
        case Kind::Record:
        case Kind::Reference:
            return readRecord(type, written, scratch, owner);
        case Kind::SceneThing:
            return {&type, readReference(type, written, owner)};
        case Kind::Event: {
            std::vector<Wire> wires;
            eachPiece(written.text, ';',
                      [&](std::string_view wire) { wires.push_back(readWire(wire, written, owner)); });
            return {&type, std::move(wires)};
        }
        case Kind::Map:
            throw Mistake{"maps can't be written in templates"};
        default:
            return readText(type, written, scratch);
    }
}

Value TemplateCompiler::readText(const TypeInfo& type, const Written& written, void* scratch) {
    std::string text = written.text;
    if (!written.members.empty()) {  // an item of a list, as <field value="..."/>
        const Written& item = written.isRecord ? written : written.members[0].second;
        if (item.members.size() != 1 || item.members[0].first != "value") throw Mistake{"needs one attribute: value"};
        text = item.members[0].second.text;
    }
    // These two aren't called here: their presence tells how the type is stored. Only other types
    // have to try the text on the scratch value.
    if (type.setInteger) return {&type, readInteger(type, text)};
    if (type.setNumber) return {&type, readNumber(text)};
    if (!type.setText(scratch, text)) throw Mistake{inQuotes(text) + " is no " + plainName(type)};
    return {&type, std::move(text)};
}

Value TemplateCompiler::readList(const TypeInfo& type, const Written& written, void* scratch, const Draft& owner) {
    std::vector<Value> items;
    // The spare list starts empty and grows with each item read, because an item needs an address
    // of its own to be tried on. That address is used up before the next append.
    type.reset(scratch);
    const auto add = [&](const Written& item) {
        items.push_back(read(type.element(), item, type.append(scratch), owner));
    };
    // Items written as elements come before those in the comma-separated text.
    for (const auto& [name, item] : written.members) add(item);
    eachPiece(written.text, ',', [&](std::string_view piece) {
        // The copy keeps the root, so a reference within a piece is looked up from the same place
        // as the whole text.
        Written item = written;
        item.text = piece;
        add(item);
    });
    return {&type, std::move(items)};
}

Value TemplateCompiler::readRecord(const TypeInfo& type, const Written& written, void* scratch, const Draft& owner) {
    if (written.members.empty() && !written.isRecord) {
        if (written.text == "none" && type.kind == Kind::Reference) return {&type, Target()};
        throw Mistake{"is a record: write it as a child element"};
    }
    // If the field holds several elements, the last one counts.
    const Written& record = written.isRecord ? written : written.members.back().second;
    // A plain record lies in the scratch itself; for a reference one has to be created first, to
    // have fields to try values on.
    void* target = type.kind == Kind::Reference ? type.create(scratch) : scratch;
    Value::Members members;
    for (const auto& [name, value] : record.byField()) {
        const FieldInfo* field = type.record().find(name);
        if (!field) throw Mistake{plainName(type) + " has no field " + inQuotes(name)};
        try {
            memberOf(members, *field) = read(*field->type, value, field->in(target), owner);
        } catch (const Mistake& mistake) {
            // Each level puts its field in front, so a mistake two records deep reads "outer:
            // inner: ...".
            throw Mistake{name + ": " + mistake.what};
        }
    }
    return {&type, std::move(members)};
}

Sketch& TemplateCompiler::resolve(std::string_view path, const Written& written, const Draft& owner) {
    if (!path.starts_with('@')) throw Mistake{inQuotes(path) + " is no reference: write @name or none"};
    // Paths start at the root kept with the written value, but "@self" starts at the object that
    // has the component. "@self/icon" leaves "icon" to look for; the min is for "self" alone,
    // which is shorter than the five characters cut off.
    Sketch* from = written.root;
    std::string_view rest = path.substr(1);
    if (rest == "self" || rest.starts_with("self/")) {
        from = objects_[size_t(owner.object)];
        rest.remove_prefix(std::min<size_t>(5, rest.size()));
    }
    Sketch* found = from->find(rest);
    if (!found) throw Mistake{"there is no " + std::string(path)};
    return *found;
}

/// The object itself, its first component of the type, or the nearest below it.
Target TemplateCompiler::fitting(const TypeInfo& type, const Sketch& object) const {
    if (type.isObject) return {object.index, -1};
    std::deque<const Sketch*> level{&object};
    // Goes level by level, so a component on the object wins over one below it, and a near one
    // over a deeper one. On one object the first that fits is taken.
    while (!level.empty()) {
        const Sketch& next = *level.front();
        level.pop_front();
        for (int i = firstDraft_[size_t(next.index)]; i < firstDraft_[size_t(next.index) + 1]; ++i) {
            const ComponentType* part = drafts_[size_t(i)].type;
            // The real component doesn't exist yet, so the spare one of its type is put to the
            // test.
            if (part && type.accepts(prototypeOf(*part).component.raw())) return {next.index, i};
        }
        for (const auto& child : next.children) level.push_back(child.get());
    }
    return {};
}

Target TemplateCompiler::readReference(const TypeInfo& type, const Written& written, const Draft& owner) {
    // An empty target counts as given, unlike an unset value, so check() doesn't report it as
    // missing.
    if (written.text == "none" || written.text.empty()) return {};
    const Target target = fitting(type, resolve(written.text, written, owner));
    if (target.isNone()) throw Mistake{written.text + " has no " + plainName(type)};
    return target;
}

Wire TemplateCompiler::readWire(std::string_view text, const Written& written, const Draft& owner) {
    // "@door Door.open 3" is cut into the path "@door", the type Door with the call open, and the
    // argument "3". Without a path the wire goes to the owner's own object; without a type, to the
    // first component there that has the call.
    std::string_view rest = text;
    const Sketch* object = objects_[size_t(owner.object)];
    if (text.starts_with('@')) object = &resolve(takeWord(rest), written, owner);
    const std::string_view name = takeWord(rest);
    const size_t dot = name.find('.');
    const std::string_view type = dot == name.npos ? std::string_view() : name.substr(0, dot);
    const std::string_view member = dot == name.npos ? name : name.substr(dot + 1);
    for (int i = firstDraft_[size_t(object->index)]; i < firstDraft_[size_t(object->index) + 1]; ++i) {
        const ComponentType* part = drafts_[size_t(i)].type;
        if (!part || (!type.empty() && part->name != type)) continue;
        const CallInfo* call = part->record().findCall(member);
        if (!call) continue;
        Wire wire{i, part, call, {}, {}};
        // The argument may be a reference itself, so it keeps the root of the whole text.
        Written argument = written;
        argument.text = rest;
        readArgument(wire, argument, owner);
        return wire;
    }
    throw Mistake{inQuotes(object->name) + " has nothing to call " + inQuotes(name)};
}

void TemplateCompiler::readArgument(Wire& wire, const Written& written, const Draft& owner) {
    const TypeInfo* type = wire.call->argument;
    const std::string call = wire.type->name + "." + std::string(wire.call->name);
    if (!type) {
        if (!written.text.empty()) throw Mistake{call + " takes no argument"};
    } else if (type->kind == Kind::SceneThing) {
        wire.thing = readReference(*type, written, owner);
        // With no target to pass, an empty reference stands as the argument, so the wire still
        // carries one.
        if (wire.thing.isNone()) wire.constant = Ref<Shared>();
    } else if (type->setInteger) {
        // Integers are checked against their own type first and then kept as double, which is
        // exact for whole numbers up to 2 to the 53rd.
        wire.constant = double(readInteger(*type, written.text));
    } else if (type->setNumber) {
        wire.constant = readNumber(written.text);
    } else {
        wire.constant = written.text;
    }
}

// Inside its own file any name binds; outward, to components of templates that nest the file, only names that begin
// with "_": those are the fields of windows and cells, never the parts of a widget.
void TemplateCompiler::bindByName(Sketch& object, bool outward) {
    if (!object.isNamed || (outward && object.name[0] != '_')) return;
    // The field's name ends at the first "[" or ".", so "icons[2]" looks for a field icons.
    const std::string_view base = std::string_view(object.name).substr(0, object.name.find_first_of("[."));
    bool isOutside = false;
    for (const Sketch* above = object.parent; above; above = above->parent) {
        if (isOutside && !outward) return;
        for (int i = firstDraft_[size_t(above->index)]; i < firstDraft_[size_t(above->index) + 1]; ++i) {
            const ComponentType* type = drafts_[size_t(i)].type;
            const FieldInfo* field = type ? type->record().find(base) : nullptr;
            // The nearest component above with a fitting field ends the search in either pass, but
            // it is bound only in the pass that matches its side. An inner field is thus never
            // passed over for an outer one.
            if (!field || !holdsReferences(*field->type)) continue;
            if (isOutside == outward) bind(i, *field, object, outward);
            return;
        }
        // Changed after the root has been looked at, since the root still belongs to the object's
        // own file.
        isOutside = isOutside || above == object.root;
    }
}

void TemplateCompiler::bind(int index, const FieldInfo& field, const Sketch& object, bool outward) {
    Draft& draft = drafts_[size_t(index)];
    const std::string name = draft.type->name + "." + object.name;
    Value& member = memberOf(draft.fields, field);
    // For "icons[2]" this leaves "[2]"; for a plain name nothing is left and the field itself is
    // bound.
    std::string steps = object.name.substr(field.name.size());
    // Each file counts its "next" entries by itself; those of nested files follow what the list has.
    if (const auto* items = std::get_if<std::vector<Value>>(&member.content); object.isNext && outward)
        steps = "[" + std::to_string(items ? items->size() : 0) + "]";
    Value* value = descend(member, steps);
    if (!value) return problems_.add(object.place, name + ": this is no reference");
    // emplace() keeps an earlier entry, so `known` tells in which pass this very path was first
    // bound.
    const auto [known, isNew] = bound_.emplace(std::pair(index, std::string(field.name) + steps), outward);
    if (!value->isUnset()) {
        // A value that is set stays. Only a second object for the same path in the same pass is a
        // problem; a written setting, or an inner name met in the outward pass, wins without a
        // word.
        if (!isNew && known->second == outward) problems_.add(object.place, name + ": two objects have this name");
        return;
    }
    const Target target = fitting(*value->type, object);
    if (target.isNone()) problems_.add(object.place, name + ": the object has no " + plainName(*value->type));
    // Set even if nothing fits, so that check() doesn't report the same field again.
    value->content = target;
}

void TemplateCompiler::complete(Draft& draft) {
    if (!draft.type) return;
    // A list that the constructor leaves absent becomes an empty one if nothing was written or
    // bound.
    for (const FieldInfo* field : prototypeOf(*draft.type).absentLists) {
        Value& list = memberOf(draft.fields, *field);
        if (list.isUnset()) list.content = std::vector<Value>();
    }
    for (const FieldInfo& field : draft.type->record().fields)
        if (canLackSomething(field))
            check(draft, *field.type, findMember(draft.fields, field),
                  draft.type->name + "." + std::string(field.name));
}

void TemplateCompiler::check(const Draft& draft, const TypeInfo& type, const Value* value, const std::string& name) {
    const bool isUnset = !value || value->isUnset();
    if (type.kind == Kind::List && type.lowest > 0) {
        const auto* items = isUnset ? nullptr : std::get_if<std::vector<Value>>(&value->content);
        // An unset list has no entries to count and falls short in the same way as one that is too
        // short.
        if (!items || int64_t(items->size()) < type.lowest)
            problems_.add(draft.place, name + ": needs at least " + std::to_string(type.lowest) + " entries");
    }
    if (type.kind == Kind::SceneThing) {
        if (isUnset)
            problems_.add(draft.place, name + ": no " + plainName(type) + " is given, and no object is called so");
    } else if (type.kind == Kind::List && !isUnset) {
        const auto* items = std::get_if<std::vector<Value>>(&value->content);
        // This also finds the gaps that descend() made: if only "icons[2]" was bound, items 0 and
        // 1 are unset and both are reported.
        for (size_t i = 0; items && i < items->size(); ++i)
            check(draft, type.element(), &(*items)[i], name + "[" + std::to_string(i) + "]");
    } else if (type.kind == Kind::Record || (type.kind == Kind::Reference && !isUnset)) {
        // A record is part of its component even when nothing is written, so its fields are
        // checked as missing. An unset reference has no record to check, which also ends the
        // descent in types that refer to themselves.
        const auto* members = isUnset ? nullptr : std::get_if<Value::Members>(&value->content);
        for (const FieldInfo& field : type.record().fields) {
            if (!canLackSomething(field)) continue;
            Value* member = members ? findMember(const_cast<Value::Members&>(*members), field) : nullptr;
            check(draft, *field.type, member, name + "." + std::string(field.name));
        }
    }
}

void TemplateCompiler::finish() {
    for (const Sketch* object : objects_) {
        Template::Node& node = plan_.nodes_[size_t(object->index)];
        node.name = object->name;
        node.parent = object->parent ? object->parent->index : -1;
        // The parts follow the order of the drafts, those of unknown type included, so the draft
        // indices in targets and wires count the components across all nodes. The fields are moved
        // out, so the drafts are spent after this.
        for (Draft& draft : drafts(*object)) node.parts.push_back({draft.type, draft.enabled, std::move(draft.fields)});
    }
}

}  // namespace engine
