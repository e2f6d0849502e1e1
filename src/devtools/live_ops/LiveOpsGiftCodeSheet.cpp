/*
 * Lets a developer look up a gift code in Firestore or have a new one made through an HTTP
 * request. Opening the sheet empties the form and fills a picker with the resources that may be
 * granted. Each picker row hands its amount back through a callback, and the sheet collects these
 * amounts in _rewardAdded. Creating reads the whole form into one request, stops with a notice at
 * the first mistake, and otherwise posts it.
 */
#include "app/ui/BlockScreen.h"
#include "app/ui/Window.h"
#include "core/config/APIUrl.h"
#include "core/messages/ShopMessages.h"
#include "core/types/ProductExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/cloud/FirestoreSaveLoadService.h"
#include "data/documents/BasePlayerComponent.h"
#include "devtools/Numbers.h"
#include "devtools/live_ops/GiftCodeRequests.h"
#include "engine/controls/Dropdown.h"
#include "engine/controls/InputField.h"
#include "engine/json/Json.h"
#include "engine/services/Http.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/settings/SwitchToggle.h"

namespace Runtime {
namespace {

using engine::InputField;

// Links a picker row to the sheet without the row knowing the sheet. The callback captures the
// sheet, so it must not be called once the sheet is gone.
struct GiftCodeOffer : engine::Shared {
    using Update = std::function<void(int number, ResourceId)>;
    GiftCodeOffer(ResourceId resourceId, Update update)
        : resourceId(resourceId), updateResourceItem(std::move(update)) {}
    ResourceId resourceId;
    Update updateResourceItem;
};

/// A resource that a code may grant, with a field for its amount.
struct GiftCodeResourceItemControl : DataControl<GiftCodeOffer> {
    Ref<InputField> _numberInputField;
    Ref<Button> _setButton;
    Ref<ResourceItemControl> _resourceItemControl;

    Task<> BaseInitialize(Ref<GiftCodeOffer> data) override {
        _numberInputField->setText("");
        // The listener holds its own reference to the offer, which keeps it alive for as long as
        // the button can be pressed.
        UIExtensions::SetClickListener(_setButton, [this, data] { OnSetValueClicked(*data); });
        return MemoryExtensions::InitializeControl(_resourceItemControl,
                                                   make<ResourceItemControl::Data>(data->resourceId, 1));
    }

    void OnSetValueClicked(const GiftCodeOffer& offer) const {
        if (_numberInputField->text().empty()) return ShowToast("Can not be empty");
        // Text that does not give a 32-bit number becomes 0, so it is refused together with zero
        // and negative amounts by the test below.
        const int number = TypedNumber<int32_t>(_numberInputField->text()).value_or(0);
        if (number < 1) return ShowToast("Invalid number");
        offer.updateResourceItem(number, offer.resourceId);
    }

    FIELDS_AND_BASE(GiftCodeResourceItemControl, DataControl, _numberInputField, _setButton, _resourceItemControl)
};
COMPONENT(GiftCodeResourceItemControl);

/// Looks gift codes up, and has new ones made.
struct LiveOpsGiftCodeSheet : BaseSheet<EmptySheetData> {
    using Objects = std::vector<Ref<Object>>;

    Ref<InputField> _codeIdInputField, _limitNumberInputField, _exactClientIdInputField;
    Ref<InputField> _expiredTimeDayInputField, _expiredTimeMonthInputField, _expiredTimeYearInputField;
    Ref<SwitchToggle> _hasExpiredTimeToggle, _forExactClientToggle, _giveBackPurchaseToggle;
    Ref<engine::Dropdown> _givebackPurchaseDropdown;
    Ref<Button> _checkGiftCodeButton, _createGiftCodeButton;
    Objects _expiredTimeContents, _exactClientIdContents, _givebackPurchaseContents;
    Ref<Text> _infoText;
    Ref<ControlContainer> _addedItemContainer, _currentAddedRewardContainer;
    // This and the next lists decide what the picker offers. They are set up with the component
    // and only read here.
    std::vector<MoneyType> _availableToAddToGiftCode;
    std::vector<uint16_t> _availableGachaBoxIds, _availableSkinIds, _availableCharacterGachaBoxIds;
    std::vector<SkinTierType> _tierTypes;
    // The rewards chosen so far, which ReadForm copies into the request. It is no saved field and
    // starts empty each time the sheet is initialized.
    ResourceRows _rewardAdded;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        _rewardAdded.clear();
        UIExtensions::SetClickListener(_checkGiftCodeButton, [this] { run(Check()); });
        UIExtensions::SetClickListener(_createGiftCodeButton, [this] { run(Create()); });
        Bind(*_hasExpiredTimeToggle, _expiredTimeContents);
        Bind(*_forExactClientToggle, _exactClientIdContents);
        Bind(*_giveBackPurchaseToggle, _givebackPurchaseContents);
        for (const Ref<InputField>& field :
             {_codeIdInputField, _limitNumberInputField, _exactClientIdInputField, _expiredTimeDayInputField,
              _expiredTimeMonthInputField, _expiredTimeYearInputField})
            field->setText("");
        _infoText->setText("");
        std::vector<std::string> products;
        // The options are the enum's own names, because ReadForm parses the selected text back
        // into a product.
        for (const engine::EnumEntry& entry : engine::enumInfo<IAPProductId>().entries())
            products.emplace_back(entry.name);
        // Without this, initializing the sheet again would list every product twice.
        _givebackPurchaseDropdown->clearOptions();
        _givebackPurchaseDropdown->addOptions(products);
        return FillPicker();
    }

    // Ties a group of objects to a switch, starting switched off. The list is captured by value,
    // so the callback does not depend on the caller's reference.
    static void Bind(SwitchToggle& toggle, const Objects& contents) {
        const auto show = [contents](bool isOn) {
            for (const Ref<Object>& content : contents) content->setActive(isOn);
        };
        toggle.Initialize(false, show);
        // Hides the contents directly, so the first state does not rest on Initialize calling the
        // callback.
        show(false);
    }

    // Joins the configured lists into one, money types first, and its order is the order of the
    // picker rows. Skin ids 3 and 5, for example, become two entries of the kind Skin with those
    // ids.
    std::vector<ResourceId> Offered() const {
        std::vector<ResourceId> offered(_availableToAddToGiftCode.begin(), _availableToAddToGiftCode.end());
        const auto add = [&](ResourceType kind, const auto& ids) {
            for (const auto id : ids) offered.emplace_back(kind, uint16_t(id));
        };
        add(ResourceType::GachaBox, _availableGachaBoxIds);
        add(ResourceType::Skin, _availableSkinIds);
        add(ResourceType::CharacterGachaBox, _availableCharacterGachaBoxIds);
        // A tier has no id of its own, so its enum number takes that place.
        add(ResourceType::RandomLootingSkin, _tierTypes);
        return offered;
    }

    Task<> FillPicker() {
        co_await StopOnClose();
        const GiftCodeOffer::Update update = [this](int number, ResourceId id) { OnUpdateResourceItem(number, id); };
        const engine::ViewOptions row(ControlIds::GIFT_CODE_REWARD);
        for (const ResourceId id : Offered()) {
            // Every row gets its own offer with a copy of the callback. The rows are awaited one
            // at a time, which keeps them in the order of the list.
            const Args offer(make<GiftCodeOffer>(id, update));
            co_await _addedItemContainer->show(row, offer);
        }
    }

    // Appends the amount and lets MergeRewards settle the whole list, so no search for an earlier
    // entry of the same resource is made here. The container is then shown again from the merged
    // list.
    void OnUpdateResourceItem(int number, ResourceId resourceId) {
        _rewardAdded.emplace_back(resourceId, int64_t(number));
        _rewardAdded = ResourceDataExtenstions::MergeRewards({_rewardAdded});
        run(ResourceItemControl::ShowAll(_currentAddedRewardContainer, _rewardAdded));
    }

    // Both the lookup and the creation take the code through here, so a code is searched for under
    // the same id that it was created with.
    std::string Code() const { return GiftCodes::IdOf(_codeIdInputField->text()); }

    Task<> Check() {
        co_await Newest();
        const std::string code = Code();
        if (code.empty()) co_return ShowToast("Can not be empty");
        engine::cloud::Snapshot found;
        // A code that cannot be a document name is not sent to the database; the snapshot stays as
        // it was made, and Describe answers for it.
        if (engine::cloud::isName(code))
            found = co_await Get<FirestoreSaveLoadService>().Collection(CollectionName::GIFT_CODE).document(code).get();
        _infoText->setText(Describe(found));
    }

    // Gives the text for the info field. A missing document, fields that cannot be read and an
    // empty result all get the same answer.
    static std::string Describe(const engine::cloud::Snapshot& found) {
        constexpr const char* Missing = "Gift code not found!";
        if (!found.exists) return Missing;
        Ref<GiftCodeData> code;
        // Reading throws when the stored fields do not fit the type. Catching it here lets Check
        // still replace the old text on the sheet.
        try {
            code = engine::json::read<GiftCodeData>(found.fields.toJson());
        } catch (const std::exception&) {
            return Missing;
        }
        if (!code) return Missing;
        return formatText("Limit: {0}___ExpiredTime: {1}___ExactClientId: {2}___Used Number: {3}___",
                          code->Limit < 1 ? "Unlimited" : std::to_string(code->Limit),
                          code->ExpiredTime.empty() ? "Unlimited" : code->ExpiredTime,
                          code->UserId.empty() ? "All" : code->UserId, code->UsedNumber);
    }

    // Both answer what is wrong with the form, or none.

    const char* ReadExpiry(SendCreateGiftCodeData& request) const {
        // Set before the early return, so the request states the choice either way. With the
        // switch off the date fields are not read, and ExpiredTime keeps its default.
        request.HasExpired = _hasExpiredTimeToggle->IsOn();
        if (!request.HasExpired) return nullptr;
        const auto day = TypedNumber<int32_t>(_expiredTimeDayInputField->text());
        const auto month = TypedNumber<int32_t>(_expiredTimeMonthInputField->text());
        const auto year = TypedNumber<int32_t>(_expiredTimeYearInputField->text());
        if (!day) return "Expired Time Day is Invalid";
        if (!month) return "Expired Time Month is Invalid";
        if (!year) return "Expired Time Year is Invalid";
        // Three valid numbers may still name no day, such as 31 April, so the date is tested as a
        // whole. The arguments run year, month, day, unlike the fields.
        const auto date = engine::DateTime::tryMake(*year, *month, *day);
        if (!date) return "Expired Time is Invalid";
        request.ExpiredTime = *date;
        return nullptr;
    }

    // Fills the request while it checks, so after a mistake it is only partly filled and must be
    // dropped, as Create does. Rewards are appended, so the request has to come in new.
    const char* ReadForm(SendCreateGiftCodeData& request) const {
        const IAPProductId product =
            engine::parseEnum<IAPProductId>(_givebackPurchaseDropdown->selectedText()).value_or(IAPProductId::None);
        const bool hasProduct = product != IAPProductId::None;
        // An empty reward list passes only when a product is chosen and that product is not a
        // subscription.
        if (_rewardAdded.empty() && (!hasProduct || IAPProductIdExtensions::IsSubscription(product)))
            return "No rewards added";
        request.ProductIAPId = product;
        request.IsIAP = hasProduct && _giveBackPurchaseToggle->IsOn();
        for (const ResourceData& row : _rewardAdded)
            request.GiveResourceContent.push_back({row.resourceType, row.resourceId, row.resourceNumber});

        request.CodeId = Code();
        // The same test guards the lookup in Check, so a code accepted here can also be searched
        // for there.
        if (!engine::cloud::isName(request.CodeId)) return "Code Id is Invalid";
        const std::string& limitText = _limitNumberInputField->text();
        // An empty field means no limit and is read as 0, while text that is no number is refused.
        const auto limit = TypedNumber<int32_t>(limitText.empty() ? "0" : limitText);
        if (!limit) return "Limit Number is Invalid";
        request.Limit = *limit;
        if (const char* mistake = ReadExpiry(request)) return mistake;
        // With the switch off UserId stays empty, which Describe shows as "All". With it on, an
        // empty id is a mistake.
        if (!_forExactClientToggle->IsOn()) return nullptr;
        request.UserId = _exactClientIdInputField->text();
        return request.UserId.empty() ? "Exact Client Id is Invalid" : nullptr;
    }

    Task<> Create() {
        // The form has no inputs for CheatResource and MoneyType, so they go out with their
        // defaults, null and zero.
        SendCreateGiftCodeData form;
        if (const char* mistake = ReadForm(form)) co_return ShowToast(mistake);
        form.ClientValidStr = GiftCodes::GIFTCODE_VALID_STR();
        const engine::HttpRequest request{APIUrl::CREATE_GIFT_CODE_URL(), "POST", form.ToJson(), "application/json"};
        // Starts as false, so an exception and a refusal by the service both end in the error
        // notice.
        bool isCreated = false;
        try {
            // Lives only inside the try block, so the screen is released after a reply and after
            // an exception alike, before the notice is shown.
            const BlockScreen::Blocked blocked;
            const engine::HttpResponse response = co_await engine::the<engine::Http>().send(request);
            isCreated = response.isSuccess();
        } catch (const std::exception&) {
            engine::log::exception("[LiveOpsGiftCodeSheet] The code was not sent");
        }
        // Published after success and failure alike, so listeners are told in both cases that the
        // process is over.
        WorldMessenger::Publish(IAPScope{}, StopIAPProcessMessage{});
        isCreated ? ShowToast("Created Success", ToastType::Success) : ShowToast(Words("have_err_occured"));
    }

    FIELDS_AND_BASE(LiveOpsGiftCodeSheet, BaseSheet, _codeIdInputField, _limitNumberInputField,
                    _exactClientIdInputField, _expiredTimeDayInputField, _expiredTimeMonthInputField,
                    _expiredTimeYearInputField, _hasExpiredTimeToggle, _forExactClientToggle, _giveBackPurchaseToggle,
                    _givebackPurchaseDropdown, _checkGiftCodeButton, _createGiftCodeButton, _expiredTimeContents,
                    _exactClientIdContents, _givebackPurchaseContents, _infoText, _addedItemContainer,
                    _currentAddedRewardContainer, _availableToAddToGiftCode, _availableGachaBoxIds, _availableSkinIds,
                    _availableCharacterGachaBoxIds, _tierTypes)
};
COMPONENT(LiveOpsGiftCodeSheet);

}  // namespace
}  // namespace Runtime
