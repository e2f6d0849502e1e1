#pragma once

namespace Runtime {

/// A design table that derives something from its rows, such as the big numbers of amounts written as text. Called once
/// after the table is loaded and cached.
struct IShouldConvertConfig {
    virtual ~IShouldConvertConfig() = default;
    virtual void Convert() = 0;
};

}  // namespace Runtime
