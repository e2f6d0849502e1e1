/*
 * Opens the list of the current world's stages and brings the current stage into view.
 * BaseInitialize fills the rows one after another, waits a frame and then moves the list;
 * DidPushEnter applies the scroll lock and announces that the window is open. The rows are a fixed
 * set that the window already holds, so they are reused and hidden rather than created.
 */
#include "ui/home/road/CurrentWorldModalData.h"

#include "app/ui/BaseModal.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/util/UIExtensions.h"
#include "data/operations/DataUtils.h"
#include "engine/controls/ScrollSnap.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/home/road/CurrentWorldStageItemControl.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

struct CurrentWorldModal : BaseModal<CurrentWorldModalData> {
    Ref<engine::Text> _worldText;
    Ref<engine::Button> _closeBtn;
    Ref<engine::ScrollSnap> _scrollSnap;
    std::vector<Ref<CurrentWorldStageItemControl>> _controls;
    bool _isLocked = false;

    Task<> BaseInitialize(Ref<CurrentWorldModalData> data) override {
        _isLocked = data->lockScroller;
        // Scrolling is switched on even for a locked list, which also undoes a lock from an
        // earlier opening. The lock itself waits for DidPushEnter, after the move to the current
        // page.
        SetScrolling(true);
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        const GameplayManager& game = Get<GameplayManager>();
        _worldText->setText(DataUtils::GetWorldName(game.CurrentVisualWorldId()));
        // Rows left over from a longer world must not remain: with 5 stages and 8 rows, the last 3
        // stay hidden.
        for (const auto& row : _controls) row->object().setActive(false);
        const std::vector<StageInfo> stages = game.CurrentStagesInWorldConfig();
        // A position in the list and not a stage id; it stays 0 if no stage matches.
        int current = 0;
        for (size_t i = 0; i < std::min(stages.size(), _controls.size()); ++i) {
            if (stages[i].stageId == game.CurrentStageId()) current = int(i);
            co_await _controls[i]->Initialize(stages[i], i + 1 == stages.size());
            _controls[i]->object().setActive(true);
        }
        // The rows have only just become active, so the list gets a frame to arrange them before
        // it is asked for a page.
        co_await engine::nextFrame(Life());
        _scrollSnap->goToPage(current);
    }

    void DidPushEnter(engine::Args args) override {
        BaseModal::DidPushEnter(args);
        if (_isLocked) SetScrolling(false);
        WorldMessenger::Publish(UIScope{}, OpenedCurrentWorldModalMessage{});
    }

    // The snapping and the vertical scrolling are separate components and have to be switched
    // together.
    void SetScrolling(bool isOn) {
        _scrollSnap->setEnabled(isOn);
        _scrollSnap->get<engine::ScrollView>()->vertical = isOn;
    }

    FIELDS_AND_BASE(CurrentWorldModal, BaseModal, _worldText, _closeBtn, _scrollSnap, _controls)
};
COMPONENT(CurrentWorldModal);

}  // namespace Runtime
