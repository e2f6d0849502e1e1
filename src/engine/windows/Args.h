#pragma once
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

/// What the steps of a window are handed: by custom one data record, which may be none.
class Args {
public:
    Args() = default;
    template <class... T>
        requires(sizeof...(T) > 0)
    Args(const Ref<T>&... records) {
        records_.reserve(sizeof...(T));
        (records_.emplace_back(records), ...);
    }

    size_t size() const { return records_.size(); }
    bool empty() const { return records_.empty(); }
    /// One that isn't there is an error.
    const Ref<Shared>& operator[](size_t index) const { return records_.at(index); }

private:
    std::vector<Ref<Shared>> records_;
};

}  // namespace engine
