/*
 * Runs the profile window: two pages and, if it was opened for a fight, an offer with chests, Elo
 * gain and fight button. Two versions of the data are in use. The pages and the name read _shown,
 * whose profile is cut down to the known part, while the offer and the fight work with the data as
 * it was passed in. Starting a fight sets up the fight manager and the opponent, then asks for the
 * battle scene.
 */
#include "app/ui/SheetContainerModal.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/looting/FightRewardsConfig.h"
#include "data/operations/QuestManager.h"
#include "data/operations/looting/FightPrize.h"
#include "engine/ui/Rect.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "pvp/service/PVPPlayerEloCalculator.h"
#include "pvp/ui/ArenaWindow.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {
namespace {

/// Somebody's profile on two pages, and the only way into a fight.
struct PVPArenaPlayerInfoModal : SheetContainerModal<PVPArenaPlayerInfoModalData> {
    // These are both the page keys in SheetDictionary and the positions in _toggles, so the
    // toggles must be in this order.
    static constexpr int LOOTING_INFO = 0, TYCOON_INFO = 1;

    Ref<Text> _nameText;
    std::vector<Ref<CharacterTabToggle>> _toggles;
    Ref<Button> _closeButton, _normalRewardsButton, _adsRewardsButton;
    Ref<Image> _normalChestImage, _adsChestImage;
    Ref<Object> _fightOffer;
    Ref<PriceButton> _fightButton;
    Ref<ResourceItemControl> _eloGainControl;

    Ref<PVPArenaPlayerInfoModalData> _shown;  ///< with only what can be shown of the profile
    LoadedIcon _normalChest, _adsChest;
    bool _hasStartedFight = false;

    Pages SheetDictionary() const override {
        return {{LOOTING_INFO, {SheetIds::PVP_PLAYER_LOOTING_INFO, _shown}},
                {TYCOON_INFO, {SheetIds::PVP_PLAYER_TYCOON_INFO, _shown}}};
    }

    Task<> BaseInitialize(Ref<PVPArenaPlayerInfoModalData> data) override {
        // A copy, so that cutting down the profile leaves the caller's data whole. It is made
        // before the base class initialises, because SheetDictionary hands _shown to the pages.
        _shown = make<PVPArenaPlayerInfoModalData>(*data);
        _shown->selectedPVPPlayer = PVPProfiles::KnownPartOf(*data->selectedPVPPlayer);
        _hasStartedFight = false;
        co_await SheetContainerModal::BaseInitialize(data);
        Get<TutorialManager>().DefineButton(TutorialKey::ARENA_FIGHT_BUTTON, _fightButton->get<engine::Rect>());
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _nameText->setText(_shown->selectedPVPPlayer->PlayerName);
        _fightOffer->setActive(data->isForFightPlayer);
        if (data->isForFightPlayer) co_await ShowFightOffer(data);

        // A profile with Stage 0 gets no tab for the second page.
        _toggles.at(TYCOON_INFO)->object().setActive(_shown->selectedPVPPlayer->Stage != 0);
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        co_await CharacterTabToggle::InitAll(_toggles, LOOTING_INFO, show, Life());
    }

    void DidPushEnter(Args args) override {
        WorldMessenger::Publish(UIScope{}, OpenFightArenaModalMessage{});
        SheetContainerModal::DidPushEnter(args);
    }

    Task<> ShowFightOffer(Ref<PVPArenaPlayerInfoModalData> data) {
        OfferFight(*_fightButton, [this, data] { StartFight(*data); });
        const FightRewardsConfigItem& prizes = FightPrize::Chests();
        ShowChest(_normalRewardsButton, _normalChestImage, _normalChest, prizes.arenaFreeChestId);
        ShowChest(_adsRewardsButton, _adsChestImage, _adsChest, prizes.arenaAdsChestId);
        // The player's own Elo goes before the opponent's, and the latter is read from the uncut
        // profile.
        const int gain = PVPPlayerEloCalculator::GetElo(true, data->localPVPPlayer->Elo, data->selectedPVPPlayer->Elo);
        co_await MemoryExtensions::InitializeControl(_eloGainControl,
                                                     make<ResourceItemControl::Data>(MoneyType::Elo, gain));
    }

    void ShowChest(const Ref<Button>& button, const Ref<Image>& image, LoadedIcon& icon, int chestId) {
        // The resource id takes 16 bits, so a chest id must not exceed 65535; the rate window
        // below gets the full int.
        icon.Show(image, ResourceInfo::Icon(ResourceId(ResourceType::GachaBox, uint16_t(chestId))), Life());
        UIExtensions::SetClickListener(
            button, [chestId] { OpenModal(ModalIds::GACHA_RATE_INFO, make<GachaRateModalData>(chestId)); });
    }

    void StartFight(const PVPArenaPlayerInfoModalData& data) {
        // The order matters: a tap during a transition returns before the exchange and doesn't use
        // up the one start. After that the first tap reads false and goes on, and a second reads
        // true and stops. BaseInitialize resets the flag.
        if (Get<UIManager>().IsTransitioning() || std::exchange(_hasStartedFight, true)) return;
        if (data.fromRevenge) Get<QuestManager>().UpdateQuests(QuestType::Revenge, 0, 1);
        Looting::CharacterBattleFightingManager& fight = Get<LootingPVPArenaEntitiesManager>().PVPFightManager();
        // Both flags are written for each fight, so neither keeps a value from the one before.
        fight.IsSimulate = false;
        fight.IsRevenge = data.fromRevenge;
        // Set before the scene change is published, so that whoever handles the message already
        // finds the opponent.
        Arena().SetCurrentOpponentPlayerId(data.selectedPVPPlayer);
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::PVPArenaBattle, true});
    }

    FIELDS_AND_BASE(PVPArenaPlayerInfoModal, SheetContainerModal, _nameText, _toggles, _closeButton,
                    _normalRewardsButton, _adsRewardsButton, _normalChestImage, _adsChestImage, _fightOffer,
                    _fightButton, _eloGainControl)
};
COMPONENT(PVPArenaPlayerInfoModal);

}  // namespace
}  // namespace Runtime
