#pragma once
#include <functional>

#include "engine/templates/Template.h"

namespace engine {

/// The instances of one template that are not needed at the moment. They stay until the end.
class Pool : public Shared {
public:
    /// Idle instances hang under `holder`.
    Pool(std::string address, Object& holder) : address_(std::move(address)), holder_(&holder) {}

    /// An inactive instance, its root scaled and turned as in the template, all else as it was returned. Ends at once
    /// unless the template must still be read. Rented after a return, it is the same object.
    Task<Ref<Object>> rent(Token token = {});
    /// Takes any object, also one that it never made. Switches it off, then hangs it under the holder, where it stays
    /// in its place of the world until the next rent. Returning an idle one again changes nothing.
    void giveBack(Object& instance);
    /// Destroys idle instances beyond `keep`.
    void trim(size_t keep, const std::function<void(Object&)>& onReleased = {});
    size_t idle() const { return idle_.size(); }

private:
    Ref<Object> takeIdle();

    std::string address_;
    Ref<Object> holder_;
    Ref<Template> template_;
    std::vector<Ref<Object>> idle_;
};

}  // namespace engine
