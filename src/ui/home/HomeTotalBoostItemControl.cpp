/*
 * Shows the total profit boost on a button that opens the boost window, marks whether the total
 * reaches the optimal percent, and sends a trail to its target when the ad boost is updated.
 * UpdateUI draws everything from Total; it runs on stat changes, on the purchase of certain
 * products and on calls from the home screen. The stat listeners belong to one main character, so
 * ListenChangeCharacterMain must run again for a new one.
 */
#include "ui/home/HomeTotalBoostItemControl.h"

#include <cmath>
#include "app/ui/WindowData.h"
#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/shop/ShopBoostProfitConfig.h"
#include "core/util/TransformExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "engine/tween/ObjectTweens.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;
using Gameplay::StatType;

COMPONENT(HomeTotalBoostItemControl);

void HomeTotalBoostItemControl::describe(engine::Fields<HomeTotalBoostItemControl>& f) {
    FIELD_LIST(HomeTotalBoostItemControl, _boostBtn, _targetObject, _startObject, _downTotalBoostObjects,
               _upTotalBoostObjects, _totalBoostTexts)
    OPTIONAL_LIST(HomeTotalBoostItemControl, _trailObject, _explosionObject)
}

// The stat is a share added on top of 1: a profit multiplier of 2 and a stat of 0.5 give 2 * 1.5 =
// 3.
float HomeTotalBoostItemControl::Total() {
    const GameplayManager& game = Get<GameplayManager>();
    return game.GetBoostMultiplierProfit() * (1 + float(game.GetMainStatValue(StatType::AllProfitMultiplier)));
}

// Rounds to one decimal place: 2.26 becomes 22.6, then 23, and is shown as 2.3. UpdateUI compares
// the unrounded total.
std::string HomeTotalBoostItemControl::TotalText() {
    return engine::formatText("x{0}", std::nearbyint(double(Total()) * 10) / 10);
}

engine::Task<> HomeTotalBoostItemControl::Initialize() {
    // The click listener and the subscriptions below are not set up until this config has loaded.
    co_await Get<DataConfigManager>().Load<ShopBoostProfitConfig>();
    if (_trailObject) _trailObject->setActive(false);
    if (_explosionObject) _explosionObject->setActive(false);
    UIExtensions::SetClickListener(_boostBtn, [] {
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::BOOST_INFO, engine::make<EmptyModalData>()));
    });
    _subscriptions += WorldMessenger::Subscribe<UpdateBoostAdsMessage>(BoostAdsScope{}, [this] { PlayTrail(); });
    _subscriptions += WorldMessenger::Subscribe<BoughtIAPMessage>(ShopScope{}, [this](const BoughtIAPMessage& bought) {
        using enum IAPProductId;
        const IAPProductId id = bought.ProductId;
        if (id == IncreaseAllProfit || id == IncreaseProfitThreeDays || id == IncreaseAllProfitX4Forever) UpdateUI();
    });
}

void HomeTotalBoostItemControl::Deinitialize() {
    _subscriptions.dispose();
    _adsListener.Drop();
    _allProfitListener.Drop();
    _trail.kill();
}

void HomeTotalBoostItemControl::ListenChangeCharacterMain() {
    // Without a main character there are no stats to listen to, and only the drawing below is
    // done.
    if (const Ref<CharacterMain>& main = Get<GameplayManager>().CharacterMain()) {
        _adsListener = {main->TryGetStat(StatType::BoostAdsProfitMultiplier), [this] { UpdateUI(); }};
        _allProfitListener = {main->TryGetStat(StatType::AllProfitMultiplier), [this] { UpdateUI(); }};
    }
    UpdateUI();
}

void HomeTotalBoostItemControl::UpdateUI() {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    const bool isFirstStage =
        save.PlayerWorldOperation->CurrentWorldId() == 1 && save.PlayerWorldOperation->CurrentStageId() == 1;
    // On the first stage of the first world the button stays hidden until the lesson about ad
    // boosts is completed. Texts and marks are updated all the same.
    _boostBtn->object().setActive(
        !isFirstStage || save.PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::INTRODUCE_BOOST_ADS));
    for (const Ref<engine::Text>& text : _totalBoostTexts) text->setText(TotalText());
    const bool isEnough = Total() >= Get<GameplayManager>().GetOptimalPercent();
    TransformExtensions::SetActive(_upTotalBoostObjects, isEnough);
    TransformExtensions::SetActive(_downTotalBoostObjects, !isEnough);
}

void HomeTotalBoostItemControl::PlayTrail() {
    if (!_trailObject) return;
    _trail.kill();
    // Off and then on again, so that the object is activated afresh even if the last trail had not
    // ended.
    _trailObject->setActive(false);
    _trailObject->setActive(true);
    // Both ends are read on the way: the first boost also brings this button, and the column moves.
    const auto place = [this](float way) {
        _trailObject->setPosition(glm::mix(_startObject->position(), _targetObject->position(), way));
    };
    // Puts the trail at its start at once, or it would stay where the last one ended until the
    // tween's first step.
    place(0);
    _trail = engine::tween([] { return 0.f; }, place, 1, 1).token(destroyToken()).onComplete([this] {
        _trailObject->setActive(false);
        run(Get<AudioManager>().PlaySfx(SoundIds::LEVEL_UP_BIG));
        // The explosion is optional; the sound plays without it too.
        if (!_explosionObject) return;
        _explosionObject->setActive(false);
        _explosionObject->setActive(true);
    });
}

}  // namespace Runtime
