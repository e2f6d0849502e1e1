#pragma once
#include "app/ui/BaseModal.h"

namespace Runtime {

/// An empty modal in the place of a real one, for tests of what opens it. It covers nothing.
struct StandInWindow : BaseModal<IModalData> {
    /// `settings` are attributes for BaseModal.
    static void define(const std::string& id, const std::string& settings = "");

    engine::Ref<IModalData> data;  ///< what it was opened with

    engine::Task<> BaseInitialize(engine::Ref<IModalData> given) override;
    FIELDS_AND_BASE(StandInWindow, BaseModal)
};

}  // namespace Runtime
