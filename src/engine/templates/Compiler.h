#pragma once
#include <span>

#include "engine/templates/Sketch.h"
#include "engine/templates/Template.h"

namespace engine {

/// Turns the sketch of a template into its plan: finds components and fields, reads values, binds objects to the
/// fields of their name, and reports what doesn't fit.
class TemplateCompiler {
public:
    TemplateCompiler(Template& result, Problems& problems) : plan_(result), problems_(problems) {}
    void compile(Sketch& root);

private:
    /// One component of the plan while it is being filled.
    struct Draft {
        const ComponentType* type = nullptr;
        FilePlace place;
        int object = 0;
        bool enabled = true;
        Value::Members fields;
    };

    // Settings as written.
    void number(Sketch& object);
    void readSettings(const Sketch& object);
    void set(const Sketch& object, const Sketch::Setting& setting);
    bool setOnObject(const Sketch& object, const std::string& name, const Written& written);
    bool setOnPart(Draft& draft, const std::string& name, const Written& written);

    // Values. `scratch` is a place of the type, to try texts on.
    Value read(const TypeInfo& type, const Written& written, void* scratch, const Draft& owner);
    Value readText(const TypeInfo& type, const Written& written, void* scratch);
    Value readList(const TypeInfo& type, const Written& written, void* scratch, const Draft& owner);
    Value readRecord(const TypeInfo& type, const Written& written, void* scratch, const Draft& owner);
    Target readReference(const TypeInfo& type, const Written& written, const Draft& owner);
    Wire readWire(std::string_view text, const Written& written, const Draft& owner);
    void readArgument(Wire& wire, const Written& written, const Draft& owner);
    Sketch& resolve(std::string_view path, const Written& written, const Draft& owner);
    Target fitting(const TypeInfo& type, const Sketch& object) const;

    // Objects named like fields.
    void bindByName(Sketch& object, bool outward);
    void bind(int draft, const FieldInfo& field, const Sketch& object, bool outward);

    // What is missing.
    void complete(Draft& draft);
    void check(const Draft& draft, const TypeInfo& type, const Value* value, const std::string& name);
    void finish();

    std::span<Draft> drafts(const Sketch& object);

    Template& plan_;
    Problems& problems_;
    std::vector<Sketch*> objects_;
    std::vector<Draft> drafts_;                          // all components, in the order of their objects
    std::vector<int> firstDraft_;                        // of each object, and one more at the end
    std::map<std::pair<int, std::string>, bool> bound_;  // by component and name: whether from outside its file
};

}  // namespace engine
