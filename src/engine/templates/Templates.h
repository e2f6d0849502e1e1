#pragma once
#include "engine/templates/Sketch.h"
#include "engine/templates/Template.h"

namespace engine {

/// All object templates, each read at its first use and kept.
class Templates : public MarkupSource {
public:
    /// Throws an InputError when the template is missing or wrong.
    Ref<Template> get(const std::string& address);
    bool isLoaded(std::string_view address) const { return templates_.contains(address); }
    /// A template from a text instead of a file, for tests.
    void define(const std::string& address, const std::string& text);
    const Markup* markup(const std::string& address) override;
    /// Lets go of files that were not needed lately: most pieces belong to few templates, and the markup of each takes
    /// 32 kB. Only between templates.
    void forgetOldMarkups();
    /// The first mistake found in a template that exists; empty while all are sound.
    const std::string& mistake() const { return mistake_; }

private:
    struct Known {
        std::unique_ptr<Markup> markup;
        int lastUse = 0;
    };

    std::map<std::string, Known, std::less<>> markups_;
    int turn_ = 0;  // counts the templates that were read
    std::map<std::string, Ref<Template>, std::less<>> templates_;
    std::string mistake_;
};

template <>
struct AssetType<Template> {
    static Ref<Template> read(const std::string& address) { return the<Templates>().get(address); }
};

/// A field of this type names a template by its address: pieces that code makes several of.
std::string toText(const Ref<Template>& piece);
bool fromText(std::string_view address, Ref<Template>& piece);
template <>
struct TypeOf<Ref<Template>> : CustomType<Ref<Template>> {};

}  // namespace engine
