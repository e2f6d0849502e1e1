/*
 * Changes the player's money, boxes, stalls, quests, stage and account from the debug panel.
 * Commands check what was typed where they need to and then go through a player operation or a
 * manager, while the helpers at the top carry steps that are shared or too long for a page.
 * Deleting the account and granting boxes are coroutines, since they wait for other work. A stage
 * jump keeps state between presses: it blocks the next jump until a message reports the arrival.
 */
#include "core/config/RemoteConfigManager.h"
#include "core/messages/GameplayMessages.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/characters/BoxRolls.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "devtools/Numbers.h"
#include "devtools/cheats/DebugGroups.h"
#include "engine/services/Device.h"
#include "engine/services/Links.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/Worlds.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "ui/save/GameReload.h"

namespace Runtime {
namespace {

void AddAllResource() {
    using enum MoneyType;
    // All rows go in with one call and one save, where Cheats::Grant would save after each of
    // them.
    const ResourceRows rows = {
        {TacticalTicket, 5000}, {SkinTicket, 5000}, {LootingTicket, 1000}, {PetTicket, 1000},  {Gem, 5000},
        {PVPTicker, 5000},      {PetBone, 10000},   {Thread, 10000},       {GoldThread, 1000}, {SkipAds, 100}};
    Cheats::Player().PlayerResourceOperation->AddResources(rows, ResourceEarnSourceType::None, "", true);
    Cheats::Save();
}

void LogPurchases() {
    for (const auto& [product, count] : Cheats::Player().PlayerShopOperation->GetBoughtIAPs())
        engine::log::warning(formatText("Bought IAP: {0} {1}", engine::enumName(product), count));
}

void CopyAndTell(const std::string& heading, const std::string& text) {
    engine::Clipboard::setText(text);
    ShowToast(heading + text, ToastType::Success);
}

/// Goes half the way, for each level bought also shortens the rest.
void RaiseAllStalls() {
    const GameplayManager& gameplay = Get<GameplayManager>();
    // The goal lies 5 levels below the cap of the current stage.
    const int goal = gameplay.CurrentStallMaxLevel() - 5;
    // Of this stage only: those that rest in a pool belong to none.
    for (const Ref<Stall>& stall : std::vector(gameplay.CurrentStalls())) {
        // The loop runs over a copy of the stall list, so an unlock or upgrade that alters the
        // list cannot upset the iteration.
        const Ref<StallUI> panel = stall->object().findBelow<StallUI>(true);
        if (!panel || !panel->PlayerStallData()) continue;
        // Read anew at each use, because OnUnlock and OnUpgrade may change it.
        const auto level = [&] { return panel->PlayerStallData()->Level; };
        // A stall at level 0 has to be unlocked first; if that is refused, there is nothing to
        // upgrade and the next stall follows.
        if (level() == 0 && !panel->OnUnlock()) continue;
        // Refused upgrades count as calls too, so the loop ends even if the level never rises.
        // With a cap of 100 the goal is 95: from level 1, if each call buys one level, it stops
        // after 47 calls at level 48, because 47 is no longer below 95 - 48.
        for (int calls = 0; calls < goal - level(); ++calls) panel->OnUpgrade();
    }
}

// Used by both quest pages, so that they report and save alike.
void ReportQuest(QuestType type, int targetId, int value) {
    Get<QuestManager>().UpdateQuests(type, targetId, value);
    Cheats::Save();
}

// Turns the parser's exception into an empty optional, so that ChangeMoney can refuse unreadable
// text in the same check as a bad amount.
std::optional<BigInt> AmountOf(const std::string& text) {
    try {
        return StringExtensions::ParseToBigInteger(text);
    } catch (const std::exception&) {
        return {};
    }
}

/// Like the page "Cheat Quests", for scenes that want one of their own.
struct DebugQuests : engine::DebugGroup {
    QuestType _questType{};
    int _targetId = 0, _value = 0;

    void describePage(DebugPage& page) override {
        page.input("Quest Type", _questType, DebugPage::EveryFrame);
        page.input("Quest Target Id", _targetId, DebugPage::EveryFrame);
        page.input("Quest Value", _value, DebugPage::EveryFrame);
        page.command("CheatQuest", [this] { ReportQuest(_questType, _targetId, _value); });
    }
    FIELDS(DebugQuests)
};
COMPONENT(DebugQuests);

}  // namespace

void DebugQuickCheat::describePage(DebugPage& page) {
    // The command it returns holds the money type by value, because it is run long after this call
    // has ended.
    const auto grant = [](MoneyType money) {
        return [money] { Cheats::Grant(money, StringExtensions::ParseToBigInteger("10ba")); };
    };
    // Takes a member function rather than an object and asks for the shop operation at each press,
    // because a reload replaces it. The unary star binds tighter than .*, so the operation is
    // dereferenced first and the member is then called on the result.
    const auto inShop = [](void (PlayerShopOperation::*change)()) {
        return [change] {
            (*Cheats::Player().PlayerShopOperation.*change)();
            Cheats::Save();
        };
    };
    page.title = "Quick Cheat";
    page.command("AddAllResource", AddAllResource);
    page.command("AddMoney10baGold", grant(MoneyType::Gold));
    page.command("AddMoney10baGoldEvent", grant(MoneyType::GoldEventOffer));
    page.command("GetInstaller", [] { engine::log::warning("InstallerName "); });  // no store installs the game
    page.command("TestLoadPurchase", LogPurchases);
    page.command("TurnOffUI", [] { Cheats::SwitchAll(false); });
    page.command("TurnOffDEBUGPanel", [] { Cheats::SwitchTools(false); });
    page.command("TurnOnUI", [] { Cheats::SwitchAll(true); });
    page.command("TurnOnDEBUGPanel", [] { Cheats::SwitchTools(true); });
    page.command("IncreaseKillInHiddenStash", inShop(&PlayerShopOperation::IncreaseHiddenStashKill));
    page.command("IncreaseHiddenStashType", inShop(&PlayerShopOperation::IncreaseHiddenStashType));
    page.command("SetHiddenStashTime", inShop(&PlayerShopOperation::UpdateHiddenStashStartTimeForTest));
    page.command("CopiedDeviceId", [] { CopyAndTell("Copied device Id: ", engine::the<engine::Device>().uniqueId()); });
    page.command("CopiedDeviceModel",
                 [] { CopyAndTell("Copied device Model: ", engine::the<engine::Device>().modelName()); });
    page.command("UpdateAllStallToLevelMaxMinus5", RaiseAllStalls);
    page.command("DeleteAccount", [] { return DeleteAccount(); });
}

// Hides the panel and then does the deletion inside GameReload::Run. Signing out and loading a
// player follow only once DeletePlayer has reported success; after a failure the sign-in is left
// alone and the toast appears when the run is over.
Task<> DebugQuickCheat::DeleteAccount() {
    Cheats::HidePanel();
    // Lives in this coroutine's frame, which stays alive while it waits for Run, so the inner task
    // may write to it by reference.
    bool isDeleted = false;
    co_await GameReload::Run([&isDeleted]() -> Task<> {
        isDeleted = co_await Cheats::Player().DeletePlayer();
        if (!isDeleted) co_return;
        engine::the<engine::SignIn>().signOut();
        co_await Get<AuthenticationManager>().LoadPlayer(true, true, false, false);
    });
    if (!isDeleted) ShowToast("The account could not be deleted");
}

void DebugResource::describePage(DebugPage& page) {
    page.title = "Resource";
    page.input("Money Type", _moneyType, DebugPage::EveryFrame);
    page.input("Value", _value, DebugPage::EveryFrame);
    page.command("AddMoney", [this] { ChangeMoney(_value, false); });
    page.command("RemoveMoney", [this] { ChangeMoney(_value, true); });
    page.command("AddMoney10bz", [this] { ChangeMoney("10bz", false); });
}

// Empty text is ignored without a toast, while unreadable text, a negative amount or the money
// type None counts as wrong input. An amount of zero passes.
void DebugResource::ChangeMoney(const std::string& amountText, bool isRemoved) const {
    if (amountText.empty()) return;
    const std::optional<BigInt> amount = AmountOf(amountText);
    if (!Cheats::Check(_moneyType != MoneyType::None && amount && *amount >= 0)) return;
    // Grant saves by itself, so only the removal below needs a save of its own.
    if (!isRemoved) return Cheats::Grant(_moneyType, *amount);
    PlayerResourceOperation& purse = *Cheats::Player().PlayerResourceOperation;
    // Takes no more than the player owns: with 300 in the purse, removing 1000 takes 300 and
    // leaves 0.
    purse.RemoveResource(_moneyType, std::min(*amount, purse.GetResource(_moneyType)), ResourceSpendSourceType::None,
                         "", true);
    Cheats::Save();
}

void DebugGachaBox::describePage(DebugPage& page) {
    page.title = "GachaBox";
    page.input("Box Id", _gachaBoxId, DebugPage::EveryFrame);
    page.input("Value", _value, DebugPage::EveryFrame);
    page.command("AddBox", [this] { return Add(ResourceType::GachaBox); });
    page.command("AddStageChest", [this] { return Add(ResourceType::StageChest); });
    page.command("AddPetChest", [this] { return Add(ResourceType::PetGachaBox); });
    page.command("AddCharacterChest", [this] { return Add(ResourceType::CharacterGachaBox); });
}

// Both inputs are copied before the wait, because the fields may be edited while the tables load.
// The box must then be listed under the asked kind, or it is refused as wrong input. A number
// below 1 ends the command before anything is loaded.
Task<> DebugGachaBox::Add(ResourceType kind) {
    const ResourceId box(kind, uint16_t(_gachaBoxId));
    const int number = _value;
    if (number < 1) co_return;
    co_await BoxRolls::LoadTables();
    if (Cheats::Check(std::ranges::count(BoxRolls::Boxes({kind}), box) > 0)) Cheats::Grant(box, number);
}

void DebugCheatStage::describePage(DebugPage& page) {
    page.title = "Cheat Stage";
    page.input("WorldId", _worldId, DebugPage::EveryFrame);
    page.input("StageId", _stageId, DebugPage::EveryFrame);
    page.input("ChangeStageModeType", _changeStageModeType);
    page.command("StepToStage", [this] { StepToStage(); });
    page.command("HideUI", [] { Cheats::SwitchHomeScreen(false); });
    page.command("ShowUI", [] { Cheats::SwitchHomeScreen(true); });
    // A typed mode has no effect until this command copies it into the remote config.
    page.command("SetChangeStageModeType",
                 [this] { Get<RemoteConfigManager>().ChangeStageModeType = _changeStageModeType; });
}

// Every refusal stands before the first change, from the typed text through the map to the state
// of the game. Only then does it mark the jump, listen for the arrival, store the world and ask
// for the stage.
void DebugCheatStage::StepToStage() {
    const auto world = TypedNumber<int>(_worldId), stage = TypedNumber<int>(_stageId);
    if (!world || !stage) return engine::log::error("[DebugCheatStage] World and stage must be whole numbers");
    // Worlds count from 1 and have at most 7 stages, world 2 at most 6. World 2 with stage 7 is
    // therefore dropped here without a toast, while a pair that passes but has no map gets one
    // from the next check.
    if (*stage < 1 || *stage > 7 || *world < 1 || (*world == 2 && *stage > 6)) return;
    if (!Cheats::Check(HasMap(*world, *stage))) return;
    const GameplayManager& gameplay = Get<GameplayManager>();
    if (gameplay.IsInEventOffer() || gameplay.IsInEventWorld()) return ShowToast("Leave the event's map first");
    if (Get<UIManager>().CurrentGameSceneType != GameSceneType::DefaultGame) return ShowToast("Go home first");
    if (_isJumping) return ShowToast("The stage is changing");
    if (!Cheats::CheckStageStands()) return;

    // Set before the message goes out, because an arrival reported during Publish would otherwise
    // be overwritten and leave every later jump refused.
    _isJumping = true;
    // Drops the subscriptions of the last jump, which would otherwise pile up with each press.
    _arrivals.dispose();
    const auto arrive = [this] { _isJumping = false; };
    _arrivals += WorldMessenger::Subscribe<FinishedPrepareStageTransitionMessage>(GameplayScope{}, arrive);
    _arrivals += WorldMessenger::Subscribe<StartStageMessage>(GameplayScope{}, arrive);  // a reload came between
    // The stored world counts from 0 and the message from 1: world 3 is saved as 2 and sent as 3.
    // Saving first means that the new world is already set when the stage change is announced.
    Cheats::Player().PlayerWorldOperation->SetCurrentWorldIdForCheat(*world - 1);
    Cheats::Save();
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, *world, *stage, *world != 1, true});
}

void DebugCheatQuest::describePage(DebugPage& page) {
    page.title = "Cheat Quests";
    page.input("Target Id", _targetId, DebugPage::EveryFrame);
    page.input("Quest Type", _questType, DebugPage::EveryFrame);
    page.input("Quest Value", _questvalue, DebugPage::EveryFrame);
    page.command("UpdateQuest", [this] { ReportQuest(_questType, _targetId, _questvalue); });
}

}  // namespace Runtime
