/*
 * Follows rewards from the moment they are handed to DataUtils or announced by a message until
 * they show up as flying icons, windows, cells and counters. The fixture starts the game and
 * writes down, in order of arrival, which windows and particles were asked for, and many tests
 * compare that text. Controls under test are built from markup on top of the home screen, after
 * which the game runs for a fraction of a second so that they can load and move. The record keeps
 * growing until it is cleared or taken, so a test that checks it in stages has to empty it in
 * between.
 */
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "characters/ui/CharacterWindowData.h"
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/EffectMessages.h"
#include "core/util/CurrentStage.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Emitter.h"
#include "engine/graphics/Effects.h"
#include "engine/templates/Templates.h"
#include "engine/tween/TweenAnimation.h"
#include "engine/windows/ControlContainer.h"
#include "support/GameTest.h"
#include "ui/common/RarityTypeExtensions.h"
#include "ui/common/ToolTipContainer.h"
#include "ui/common/money/MoneyDisplayControl.h"
#include "ui/common/resources/DisplayComponents.h"
#include "ui/common/resources/ReceivedItemsModal.h"
#include "ui/common/resources/ResourceItemVariants.h"
#include "ui/common/resources/SimpleBattleItemModal.h"
#include "ui/rewards/RewardWindowData.h"

namespace Runtime {
namespace {

using engine::make;
using engine::Object;
using engine::Ref;

// A window without content of its own. It shows that a window was asked for, and with which
// arguments, without needing what the real one would load.
struct StandInModal : BaseModal<IModalData> {
    FIELDS_AND_BASE(StandInModal, BaseModal)
};
// Makes the type known to templates, because standIn names it as a tag.
COMPONENT(StandInModal);

struct RewardDisplays : GameTest {
    RewardDisplays() {
        start();
        // The arguments are kept next to the path, so a test can look at what a window was given.
        // Each new request replaces those of the one before.
        heard += WorldMessenger::Subscribe<ShowModalMessage>(UIScope{}, [this](const ShowModalMessage& message) {
            note(message.ResourcePath);
            opened = message.Args;
        });
        listen<DisplayCurrencyParticleMessage>([](const auto& m) { return "coins " + m.Number.toString(); });
        listen<DisplayResourceParticleMessage>([](const auto&) { return "gain"; });
        listen<ResourceStartFlyIconMessage>([](const auto&) { return "icon"; });
        listen<EventOfferManagerStartFlyIconMessage>([](const auto& m) { return "M" + std::to_string(m.CharacterId); });
        listen<EventOfferRenovateStartFlyIconMessage>([](const auto& m) { return "R" + std::to_string(m.StallId); });
    }
    template <class Message>
    void listen(auto words) {
        // The inner function copies words, because it is called long after listen has returned.
        // The subscription lives in heard and so ends with the fixture.
        heard += WorldMessenger::Subscribe<Message>(UIScope{}, [this, words](const Message& m) { note(words(m)); });
    }
    // Entries are joined in the order they come: "coins 150" followed by "gain" reads "coins 150,
    // gain". Expected texts therefore check the order and the number of messages too.
    void note(const std::string& what) { told += (told.empty() ? "" : ", ") + what; }
    std::string takeTold() { return std::exchange(told, {}); }

    /// Puts markup on top of the home screen.
    Ref<Object> put(const std::string& markup) {
        // Counts up to test-1, test-2 and so on, so a second page in the same test doesn't
        // redefine the template of the first.
        const std::string address = "test-" + std::to_string(++pages);
        engine.define(address, "<template><Rect stretch='all'/>" + markup + "</template>");
        const Ref<Object> page = engine::the<engine::Templates>().get(address)->create();
        page->setParent(find("ui-screen-home").raw(), false);
        // Gives the new controls a few frames to start before a test looks for them or taps them.
        run(0.1f);
        return page;
    }
    Ref<ResourceItemControl> cell() {
        return put("<ui-control-resource-item name='cell'/>")->findBelow<ResourceItemControl>();
    }
    void show(const Ref<ResourceItemControl>& control, const ResourceItemControl::Data& data) {
        // Tests write their data in braces, while the control wants a shared object, so these five
        // values are copied into a new one. finish waits for the control to be set up; pictures
        // can still come in later, which is why some tests run on before they look at them.
        finish(MemoryExtensions::InitializeControl(
            control, make<ResourceItemControl::Data>(data.resourceId, data.resourceVale, data.controlRarityType,
                                                     data.customVisualId, data.forceChangeRarity)));
    }
    // Replaces the template under this id, so it has to be called before the window is asked for.
    void standIn(const char* modalId) { engine.define(modalId, "<template from='window'><StandInModal/></template>"); }
    void closeWindows() {
        // A window that was asked for just now gets time to open first; hiding at once could come
        // before it is there.
        run(0.6f);
        finish(Get<UIManager>().HideAllModals(0, false, false, false));
    }
    static std::string words(const char* name) { return find(name)->get<engine::Text>()->text(); }
    static PlayerResourceOperation& purse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

    std::string told;
    Ref<IModalData> opened;
    engine::Subscriptions heard;
    int pages = 0;
};

TEST_F(RewardDisplays, FlyOpenOrAreListedByTheirKind) {
    // A fixed unit makes the result of GivingGold predictable: an amount of 2 becomes 2 x 1000,
    // told as "coins 2000".
    CurrentStage::UnitToGivingGold = [] { return engine::BigInt(1000); };
    standIn(ModalIds::GACHA_PRESENTING);
    const ResourceData gold(MoneyType::Gold, 100);
    // Each case holds the rows, whether a list is wished for, and what must be told. The two lots
    // of gold, 100 and 50, are summed into one message of 150. Twelve event cards send five icons,
    // but two shards send two, so large amounts don't flood the screen. A costume opens the list
    // although none was wished for, while an empty reward opens nothing although one was.
    const struct {
        ResourceRows rows;
        bool popup;
        const char* told;
    } cases[] = {{{}, true, ""},
                 {{gold, {MoneyType::Gold, 50}}, false, "coins 150, gain"},
                 {{{ResourceType::GivingGold, 0, 2}}, false, "coins 2000, gain"},
                 {{{ResourceType::EventCharacterCard, 3, 12}}, false, "M3, M3, M3, M3, M3"},
                 {{{ResourceType::EventMachineShard, 4, 2}}, false, "R4, R4"},
                 {{{ResourceType::GachaBox, 4, 3}}, false, ModalIds::GACHA_PRESENTING},
                 {{gold}, true, ModalIds::RECEIVED_ITEMS},
                 {{{ResourceType::Costume, 1001, 1}}, false, ModalIds::RECEIVED_ITEMS}};
    for (const auto& c : cases) {
        // Closing the previous case's window can set off messages of its own, and they mustn't
        // count for this one.
        told.clear();
        DataUtils::DisplayRewards(c.rows, {}, {.shouldOpenPopup = c.popup});
        run(0.8f);
        EXPECT_EQ(told, c.told);
        closeWindows();
    }
}

TEST_F(RewardDisplays, AListThatComesMeanwhileFollowsTheOpenOne) {
    // List 2 is asked for right after list 1, without a frame in between. Then 0.8 seconds pass,
    // and list 3 comes while the first list is already open, so both moments of waiting are
    // covered.
    for (const int amount : {1, 2, 3}) {
        DataUtils::DisplayRewards({{MoneyType::Gem, amount}}, {}, {.shouldOpenPopup = true});
        if (amount > 1) run(0.8f);  // the second one comes while the first one opens
    }
    for (const int amount : {1, 2, 3}) {
        ASSERT_TRUE(find(ModalIds::RECEIVED_ITEMS));
        // The amount tells which list this is. As opened holds the arguments of the latest
        // request, it also proves that a waiting list is requested only in its turn: had the three
        // been requested at once, it would be 3 from the start.
        EXPECT_EQ(opened.as<ReceivedItemsModalData>()->items.at(0)->resourceVale, amount);
        closeWindows();
        // Leaves the next list time to notice that the screen is free and to open.
        run(0.8f);
    }
}

TEST_F(RewardDisplays, LeaveTheirWindowForWhereTheyCount) {
    const ResourceData gems(MoneyType::Gem, 10);
    // Gems stand in this list twice on purpose, with other kinds between them, to show that equal
    // rows are added up wherever they are.
    DataUtils::DisplayRewards({gems,
                               {ResourceType::CharacterGachaBox, 1, 1},
                               {ResourceType::LootingItemPack, 2, 1},
                               gems,
                               {ResourceType::EventMachineShard, 1, 3}},
                              {}, {.title = "Well done"});
    run(1);
    EXPECT_EQ(words("ui-modal-received-items/title"), "Well done");
    EXPECT_TRUE(find(ControlIds::LOOTING_EQUIPMENT_RESOURCE_ITEM));
    // Opening the window has been told as well. Dropping that leaves only what its closing sets
    // off.
    told.clear();
    pressBack();
    run(1);
    // The two lots of 10 gems leave as one "coins 20", and the three shards as three icons for
    // stall 1. None of this may start before the window is closed, or the clearing above would
    // have swallowed it.
    EXPECT_EQ(told, "gain, coins 20, gain, icon, R1, R1, R1");
}

TEST_F(RewardDisplays, ACellKeepsNothingOfWhatItShowedBefore) {
    // One and the same control is filled again and again below, so whatever it forgets to reset
    // shows up in a later check.
    const Ref<ResourceItemControl> control = cell();
    const auto shadow = [] { return find("cell/frame")->get<engine::DropShadow>()->colour(); };
    const auto inset = &RarityTypeExtensions::GetGradientInsetColor;
    show(control, {MoneyType::Gem, 5});
    run(0.1f);
    // Remembers the gem's picture, read after a short run because it isn't there at once. It is
    // compared at the end, when the cell shows gems again.
    const auto gem = find("cell/_iconObject")->findBelow<engine::Image>()->sprite();
    ASSERT_TRUE(gem);

    show(control, {ResourceType::RandomZombiePet, 2, 1});
    EXPECT_TRUE(find("cell/_zombieRandomContainer"));
    show(control, {ResourceType::Costume, 1003, 1, RarityType::Epic});  // its picture is still on its way below
    // Epic was passed without force, and the costume keeps its own rarity, Rare. The next call
    // differs only in its last argument, which makes Epic win.
    EXPECT_EQ(shadow(), inset(RarityType::Rare));
    show(control, {ResourceType::Costume, 1003, 1, RarityType::Epic, 0, true});
    EXPECT_EQ(shadow(), inset(RarityType::Epic));
    // Gems take the rarity they are given even without force. No frame has passed since the
    // costumes were shown, so their picture can still arrive after this call and must not replace
    // that of the gems.
    show(control, {MoneyType::Gem, 1500, RarityType::Mythic});
    run(0.1f);
    EXPECT_EQ(shadow(), inset(RarityType::Mythic));
    EXPECT_FALSE(find("cell/_zombieRandomContainer"));
    EXPECT_EQ(find("cell/_iconObject")->findBelow<engine::Image>()->sprite(), gem);
    // Amounts are shortened from the thousands on: 1500 reads 1.5K.
    EXPECT_EQ(words("cell/_resourceValueText"), "1.5K");

    // The control changes the kind it was given: a box of the base event is turned into a plain
    // character box in its own data.
    show(control, {ResourceType::CharacterGachaBoxBaseEvent, 1, 1, RarityType::None, 1});
    EXPECT_EQ(control->ControlData()->resourceId.ResourceType(), ResourceType::CharacterGachaBox);
}

TEST_F(RewardDisplays, ATapTellsMoreWhereThereIsAWindowForIt) {
    const Ref<ResourceItemControl> control = cell();
    const auto tapOn = [&](ResourceId id) {
        // What the last tap opened would lie over the cell and catch this tap, so it goes first.
        // The record is cleared after that, so it holds only what the tap itself asks for.
        closeWindows();
        told.clear();
        show(control, {id, 1234});
        tap("cell");
        run(0.6f);
        return takeTold();
    };
    EXPECT_EQ(tapOn({ResourceType::Flag, 1}), "");
    EXPECT_EQ(tapOn(MoneyType::Menu), "") << "no guide";
    standIn(ModalIds::EQUIPMENT_INFO);
    EXPECT_EQ(tapOn({ResourceType::Costume, 1003}), ModalIds::EQUIPMENT_INFO);
    EXPECT_TRUE(opened.as<EquipmentInfoModalData>()->noplayerData);
    EXPECT_EQ(tapOn(MoneyType::Gem), ModalIds::MONEY_GUIDE);

    // The id of a random costume is its rarity, so 3 has to be spelled out as Epic in the
    // description.
    tapOn({ResourceType::RandomCostume, 3});
    EXPECT_NE(words("description").find("<color=#9754CB>Epic</color>"), std::string::npos);
    // The amount that tapOn puts into each cell has to turn up in this description.
    tapOn({ResourceType::RandomEventCharacterCard, 2});
    EXPECT_NE(words("description").find("1234"), std::string::npos);

    EXPECT_EQ(tapOn({ResourceType::LootingItemPack, 2}), ModalIds::SIMPLE_BATTLE_ITEM);
    std::string stats;
    // Each text gets a space after it, the last one included, so the expected line below ends in a
    // space. Order counts as well as values.
    for (const auto& text : find("ui-modal-simple-battle-item/_container")->findAllBelow<engine::Text>())
        stats += text->text() + " ";
    EXPECT_EQ(stats, "Health 1.35K Attack 225 Dodge 5% Crit 8% ");
}

TEST_F(RewardDisplays, ATooltipShowsItsLastListInsideTheScreenUntilTheNextTap) {
    put("<button name='edge' anchor='right' width='100'/><button name='middle' y='-300'/>");
    const auto cells = [] { return find("tool-tip/_panelView")->findAllBelow<ResourceItemControl>(); };
    run(1);
    const ResourceData gems(MoneyType::Gem, 7);
    // Two lists are asked for in the same frame, the first with four entries and the second with
    // three. Finding three cells afterwards shows that the later list replaced the earlier one
    // instead of adding to it.
    Get<ToolTipContainer>().DisplayToolTip({gems, gems, gems, gems}, find("middle"));
    Get<ToolTipContainer>().DisplayToolTip({gems, {ResourceType::GachaBox, 4, 1}, {ResourceType::Costume, 1005, 1}},
                                           find("edge"));
    run(0.3f);
    savePicture("tooltip");
    EXPECT_EQ(cells().size(), 3u);
    // Corner 3 lies on the right side of a rectangle, so its x is the right edge.
    const auto right = [](const char* name) { return engine::Rect::of(*find(name))->worldCorners()[3].x; };
    // The button sits at the very edge of the screen. A panel centred on it would stick out, so it
    // has to be pushed inwards.
    EXPECT_LT(right("tool-tip/_panelView"), right("tool-tip"));

    Get<ToolTipContainer>().DisplayToolTip({gems}, find("middle"));
    run(0.3f);
    // Away from the edge nothing is pushed: the only cell stands exactly above or below its
    // button.
    EXPECT_NEAR(cells().at(0)->object().position().x, find("middle")->position().x, 0.01f);
    // The tooltip belongs to the other button, so this shows that a tap elsewhere closes it too.
    tap("edge");
    run(0.1f);
    EXPECT_FALSE(find("tool-tip/_panelView"));

    Get<ToolTipContainer>().DisplayToolTip({gems}, find("middle"));
    run(0.3f);
    find("middle")->setPosition(find("middle")->position() + engine::vec3(0, 1, 0));  // its list is scrolled
    run(0.1f);
    EXPECT_FALSE(find("tool-tip/_panelView"));
}

TEST_F(RewardDisplays, TheCounterOfHighestPriorityClimbsAsIconsLand) {
    // The second counter names no priority and is still the one the icons fly to, so the default
    // ranks above 0.
    put("<money name='low' type='Thread' priority='0'/><money name='high' type='Thread' y='200'/>");
    const auto earn = [](int amount) {
        // The icons are announced before the purse is filled. That lets the counter they fly to
        // hold back an amount which the other one shows at once.
        WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{false, amount, {}, MoneyType::Thread, 0});
        purse().AddResource(MoneyType::Thread, amount, ResourceEarnSourceType::None);
    };
    earn(500);
    EXPECT_EQ(words("low/_valueText"), "500");
    EXPECT_EQ(words("high/_valueText"), "0");
    // Catches the counter on its way. If it jumped from 0 to 500 when the first icon landed, 200
    // would never be seen and the wait would fail.
    runUntil([] { return words("high/_valueText") == "200"; });
    run(2);
    EXPECT_EQ(words("high/_valueText"), "500");
    // When the last icon has landed, nothing that sent them may stay behind in the scene.
    EXPECT_TRUE(engine::scene().findAll<engine::Emitter>().empty());
}

TEST_F(RewardDisplays, ACounterThatIsJustBeingMadeMissesNothing) {
    engine.define("new-purse", "<template from='money' type='Thread'/>");
    // The counter is made by hand because put lets some frames pass. Here the purse has to change
    // between the creation of the counter and its first frame.
    const Ref<Object> counter = engine::the<engine::Templates>().get("new-purse")->create();
    counter->setParent(find("ui-screen-home").raw(), false);
    purse().AddResource(MoneyType::Thread, 7, ResourceEarnSourceType::None);
    run(0.1f);
    EXPECT_EQ(words("new-purse/_valueText"), "7");
}

TEST_F(RewardDisplays, NothingIsHeldBackWhenNoIconCanFly) {
    put("<money name='purse' type='Thread'/>");
    // The template of the flying coins now holds an unknown tag, so making them fails. The
    // complaint about it is announced as expected on the next line.
    engine.define("ui-particle-currency", "<template><Broken/></template>");
    expectTrouble("Broken");
    DataUtils::DisplayRewards(purse().AddResource(MoneyType::Thread, 40, ResourceEarnSourceType::None), {});
    // The counter may wait only for icons that exist. With none on the way, the 40 must be there
    // almost at once.
    run(0.2f);
    EXPECT_EQ(words("purse/_valueText"), "40");
}

TEST_F(RewardDisplays, StandInListsOfAnyLength) {
    const auto list = put("<list-grid name='list' width='880' height='500'/>")->findBelow<BaseUnlimitedScroller>();
    std::vector<Ref<CellData>> cells;
    // Amount and index are the same number, so a cell's text tells which entry it really shows.
    for (int i = 0; i < 200; ++i)
        cells.push_back(
            make<ResourceUnlimitedItemControl::Data>(i, make<ResourceItemControl::Data>(MoneyType::Gem, i)));
    finish(list->Generate(ControlIds::RESOURCE_ITEM_UNLIMITED, cells));
    list->JumpTo(150);
    run(1);
    // Cell 150 was jumped to, so the first one in use must lie beyond 100. A lower number would
    // mean that the list hadn't moved, and the loop below would prove little.
    ASSERT_GT(list->CurrentCells().at(0).number, 100);
    // Cells are shared by entries that scroll through, so one that kept its old content would show
    // a text that doesn't match its number.
    for (const auto& shown : list->CurrentCells())
        EXPECT_EQ(shown.go->findBelow<engine::Text>()->text(), std::to_string(shown.number));
}

TEST_F(RewardDisplays, ExperienceFliesToTheHeroIfHeIsThere) {
    // Tells whether an icon is still in flight 0.3 seconds after the message.
    const auto gain = [&] {
        WorldMessenger::Publish(UIScope{}, DisplayLevelUpParticleMessage{false, 12, {}});
        run(0.3f);
        return bool(find("ui-particle-level-up"));
    };
    EXPECT_FALSE(gain());
    put(R"(<looting-hero-info y="500"/>)");
    EXPECT_TRUE(gain());
    // The hero's star starts to play when the icon arrives, and by then the icon itself must be
    // gone.
    runUntil([] { return find("_starContainer")->get<engine::TweenAnimation>()->isPlaying(); });
    EXPECT_FALSE(find("ui-particle-level-up"));
}

TEST_F(RewardDisplays, ThePlusWaitsForNoLessonThatTheGameLacks) {
    put("<money name='purse' type='Gem'/>");
    EXPECT_TRUE(find("purse/_bonusIcon"));
    tap("purse");
    EXPECT_EQ(told, ModalIds::MONEY_GUIDE);
}

TEST_F(RewardDisplays, TheListOfCurrenciesLeavesOutWhatIsUnknownYet) {
    put(R"(<all-money x="300" y="400">
             <money name="_toggles[]" type="Gem"/>
             <money name="_toggles[]" type="PetBone" unlock="BattlePet"/>
             <money name="_toggles[]" type="Thread" unlock="Flag"/>
           </all-money>)");
    // Thread and PetBone both name a feature to unlock. Only Thread is earned here, and it is
    // listed while PetBone is left out.
    purse().AddResource(MoneyType::Thread, 3, ResourceEarnSourceType::None);
    tap("_button");
    run(0.2f);
    savePicture("all-money");
    std::vector<MoneyType> listed;
    for (const auto& counter : find("_displayPanel")->findAllBelow<MoneyDisplayControl>())
        listed.push_back(counter->MoneyType());
    EXPECT_EQ(listed, (std::vector{MoneyType::Gem, MoneyType::Thread}));
    run(0.3f);  // no double tap
    tap("_button");
    run(0.2f);
    EXPECT_FALSE(find("_displayPanel"));
}

TEST_F(RewardDisplays, SmallComponentsActOnTheirOwn) {
    standIn("pack-info");
    // The components are wired through markup alone, where a name after @ refers to another object
    // on the page. World comes before stage: stage 9 of world 0 lies behind a player who has just
    // begun, stage 2 of world 1 still ahead.
    const Ref<Object> page = put(R"(
        <rect name="area" width="1080" height="1920">
          <ScaleImageUtil _parent="@area" _adjustTransform="@cover" _width="1920" _height="1080"/><rect name="cover"/>
        </rect>
        <ToggleContentByStage _worldId="1" _stageId="2" _visuals="@later"/><rect name="later"/>
        <rect name="always"><ToggleContentByStage _worldId="0" _stageId="9" _visuals="@reached"/><rect name="reached" active="false"/></rect>
        <rect name="locked" active="false"><ToggleContentByUnlockFeature _featureType="Flag" _isHide="true"/></rect>
        <round-button name="info"><QuickInfoButton _clickButton="@info" _modalPath="pack-info"/></round-button>)");
    // A picture of 1920 x 1080 has to cover an area 1920 high. It is enlarged by 1920 / 1080,
    // about 1.78, and becomes 1920 x 1.78 = 3413 wide.
    EXPECT_NEAR(engine::Rect::of(*find("cover"))->width(), 3413, 1);
    EXPECT_FALSE(find("later"));
    EXPECT_TRUE(find("reached"));
    // The object is inactive, so its component is searched for among inactive ones too and is
    // started by hand.
    page->findBelow<ToggleContentByUnlockFeature>(true)->Initialize();
    EXPECT_TRUE(find("locked"));
    tap("info");
    EXPECT_EQ(told, "pack-info");
}

TEST_F(RewardDisplays, EveryKindHasItsPictureInEveryLook) {
    ResourceRows rows{{MoneyType::Gold, 1250000}, {MoneyType::Gem, 30}, {MoneyType::SkipAds, 2}};
    const std::pair<ResourceType, int> kinds[] = {{ResourceType::Costume, 1005},
                                                  {ResourceType::Blueprint, 1003},
                                                  {ResourceType::GachaBox, 5},
                                                  {ResourceType::Pet, 1},
                                                  {ResourceType::Egg, 2},
                                                  {ResourceType::RandomBlueprint, 3},
                                                  {ResourceType::GivingGold, 0},
                                                  {ResourceType::PetGachaBox, 2},
                                                  {ResourceType::StageChest, 1},
                                                  {ResourceType::Skin, 3},
                                                  {ResourceType::Flag, 1},
                                                  {ResourceType::ArenaBell, 2},
                                                  {ResourceType::LootingItemPack, 3},
                                                  {ResourceType::EventCharacterCard, 0},
                                                  {ResourceType::EventCharacterCard, 1},
                                                  {ResourceType::EventMachineShard, 0},
                                                  {ResourceType::EventMachineShard, 1},
                                                  {ResourceType::EventOfferGachaBox, 1},
                                                  {ResourceType::RandomEventMachineShard, 1},
                                                  {ResourceType::LootingSkin, 1012},
                                                  {ResourceType::RandomLootingSkin, 7},
                                                  {ResourceType::LootingPet, 1},
                                                  {ResourceType::CharacterGachaBox, 2},
                                                  {ResourceType::CharacterGachaBoxBaseEvent, 1},
                                                  {ResourceType::GivingGoldEvent, 0},
                                                  {ResourceType::RandomEventCharacterCard, 2},
                                                  {ResourceType::OptimizeEventCharacterCard, 1},
                                                  {ResourceType::ZombiePet, 2},
                                                  {ResourceType::RandomZombiePet, 4}};
    for (const auto& [type, id] : kinds) rows.emplace_back(type, id, 12);
    for (int rarity = 1; rarity <= 7; ++rarity) rows.emplace_back(ResourceType::RandomCostume, rarity, 1);
    rows.emplace_back(ResourceType::BoostProfit, 2, 7200);
    rows.emplace_back(ResourceType::BoostProfit, 1002, 1800);

    const Ref<Object> page = put(R"(<Image sprite="page"/>
        <grid name="full" anchor="top" y="-30" width="1060" height="1150" cellSize="160 160" gap="16 16"><ControlContainer/></grid>
        <grid name="simple" anchor="bottom" width="1060" height="620" cellSize="110 110" gap="8 8"><ControlContainer/></grid>)");
    // The same rows go through both looks, so a kind that has a picture in the full cell but none
    // in the simple one is noticed.
    finish(ResourceItemControl::ShowAll(find("full")->get<engine::ControlContainer>(), rows));
    finish(ResourceItemControl::ShowAll(find("simple")->get<engine::ControlContainer>(), rows,
                                        ControlIds::RESOURCE_ITEM_SIMPLE));
    run(0.2f);
    // Only images that keep their shape must have a sprite; others may do without. The name of the
    // parent leads to the cell that failed.
    for (const auto& image : page->findAllBelow<engine::Image>())
        if (image->keepsShape) EXPECT_TRUE(image->sprite()) << image->object().parent()->name();
    savePicture("resources");
}

}  // namespace
}  // namespace Runtime
