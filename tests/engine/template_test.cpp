/*
 * Builds objects from XML templates and checks their fields, references, events and error
 * messages. The fixture defines a "lamp" template, and create() defines each test's text as "it",
 * makes an object from it and adds it to the scene. Light, Room, Prize and Chandelier describe
 * their fields to the templates, so attributes and object names can be matched to members. Where a
 * text is faulty, complaint() turns the thrown error into a string to compare.
 */
#include <gtest/gtest.h>

#include "engine/frame/Core.h"
#include "engine/reflect/AtLeast.h"
#include "engine/reflect/MathTypes.h"
#include "engine/templates/Templates.h"

using namespace engine;

namespace {

ENUM(Mood, int32_t, Calm, Angry = 5);

struct Light : Component {
    float power = 1;
    Colour colour;
    Event<> onClick;
    FIELDS(Light, power, colour, onClick)
};
COMPONENT(Light);

// A plain struct and no component: it is filled from a child element such as <_prizes
// amount="4"/>, one element for each entry.
struct Prize {
    int32_t amount = 0;
    Ref<Light> light;
    FIELDS(Prize, amount, light)
};

struct Room : Component {
    Mood mood = Mood::Calm;
    std::string title;
    List<int32_t> sizes;
    Ref<Light> _lamp;
    Ref<Object> _door;
    List<Ref<Light>> _lights;
    std::vector<Prize> _prizes;
    List<Ref<Template>> pieces;
    int opened = 0;
    // Adds instead of setting, so a test can see that several calls arrived.
    void Open(int times) { opened += times; }
    void Close() { opened = 0; }

    // Written out by hand because _door is optional. The other references must be given, or
    // creation fails with a message.
    static void describe(Fields<Room>& f) {
        f.field<&Room::mood>("mood");
        f.field<&Room::title>("title");
        f.field<&Room::sizes>("sizes");
        f.field<&Room::_lamp>("_lamp");
        f.optional<&Room::_door>("_door");
        f.field<&Room::_lights>("_lights");
        f.field<&Room::_prizes>("_prizes");
        f.field<&Room::pieces>("pieces");
    }
    // Lets templates name these methods in an event attribute such as onClick.
    CALLS(Room, Open, Close)
};
COMPONENT(Room);

struct TemplateTest : testing::Test {
    // Declared before the templates, so it is there when they are installed and outlives them.
    Core core;
    Installed<Templates> templates;

    TemplateTest() {
        // The two attributes act differently: tint is used as $tint inside, while power is
        // mentioned nowhere and goes to the Light's field of that name.
        templates->define("lamp", R"(<template power="2" tint="#FF0000"><Light colour="$tint"/></template>)");
    }
    Ref<Object> create(const std::string& text) {
        // The name "it" is why the expected messages begin with it.xml. Each call replaces the
        // text before.
        templates->define("it", text);
        const Ref<Object> object = templates->get("it")->create();
        scene().add(*object);
        return object;
    }
    std::string complaint(const std::string& text) {
        try {
            create(text);
        } catch (const InputError& error) {
            return error.what();
        }
        return "";
    }
};

// References are bound in three ways here: by a path such as @shelf/lamp, by an object named like
// the field, and by a name with an index such as _prizes[1].light, which also works from deeper in
// the tree.
TEST_F(TemplateTest, FillsFieldsAndBindsObjectsByName) {
    const Ref<Object> object = create(R"(<template>
        <Room mood="Angry" title="hall" sizes="1, 2,3" pieces="lamp, lamp">
            <_prizes amount="4" light="@shelf/lamp"/>
            <_prizes amount="5"/>
        </Room>
        <object name="shelf" position="1 2 3" scale="2" active="false"><lamp power="7"/></object>
        <lamp name="_lamp" tint="#00FF00"/>
        <lamp name="_lights[]" repeat="3" power="${number}0"/>
        <object name="far"><lamp name="_prizes[1].light"/></object>
    </template>)");
    const Ref<Room> room = object->get<Room>();
    EXPECT_EQ(room->mood, Mood::Angry);
    EXPECT_EQ(room->sizes.items(), (std::vector{1, 2, 3}));
    EXPECT_EQ(room->_lamp->colour, (Colour{0, 1, 0, 1}));
    // The lamp was given another tint but no power, so the 2 from its template stays.
    EXPECT_EQ(room->_lamp->power, 2);
    ASSERT_EQ(room->_lights.size(), 3u);
    // ${number} counts from 1 and the index in the name from 0: the third lamp has power "3" + "0"
    // = 30 and is called _lights[2].
    EXPECT_EQ(room->_lights[2]->power, 30);
    EXPECT_EQ(room->_lights[2]->object().name(), "_lights[2]");
    ASSERT_EQ(room->_prizes.size(), 2u);
    EXPECT_EQ(room->_prizes[0].light->power, 7);
    EXPECT_EQ(room->_prizes[1].light->object().parent()->name(), "far");
    // No object is called _door, which is allowed for an optional field alone.
    EXPECT_FALSE(room->_door);
    // The list holds templates and not objects, so something is made only when create() is called.
    EXPECT_TRUE(room->pieces[1]->create()->get<Light>());
    const Ref<Object> shelf = object->childNamed("shelf");
    EXPECT_FALSE(shelf->active());
    EXPECT_EQ(shelf->localScale(), vec3(2));
}

TEST_F(TemplateTest, BuildsOnOthersWithChangesAndSlots) {
    templates->define("frame", R"(<template title="plain" big="">
        <Room title="$title"/>
        <lamp name="_lamp"/>
        <object name="body"><object name="inner" slot="true"/></object>
        <object name="badge" if="$big"/>
    </template>)");
    // Room is named again here to change the one from "frame", not to add a second. The object
    // "added" goes into the slot, and "small" goes under the changed lamp.
    templates->define("special", R"(<template from="frame" title="special" big="yes">
        <Room mood="Angry"/>
        <change path="_lamp" power="9" tint="#0000FF"><lamp name="small"/></change>
        <object name="added"/>
    </template>)");
    const Ref<Object> object = create(R"(<template><special name="a" title="mine"/><frame name="b"/></template>)");
    const Ref<Object> a = object->childNamed("a");
    EXPECT_EQ(a->getAll<Room>().size(), 1u);
    // Three titles compete: "plain" from frame, "special" from the template built on it and "mine"
    // from its user. The outermost wins.
    EXPECT_EQ(a->get<Room>()->title, "mine");
    EXPECT_EQ(a->get<Room>()->mood, Mood::Angry);
    EXPECT_EQ(a->get<Room>()->_lamp->power, 9);
    EXPECT_EQ(a->get<Room>()->_lamp->colour, (Colour{0, 0, 1, 1}));  // a parameter of the nested template
    EXPECT_TRUE(a->find("_lamp/small"));
    EXPECT_TRUE(a->find("body/inner/added"));
    EXPECT_TRUE(a->childNamed("badge"));
    EXPECT_EQ(object->find("b")->get<Room>()->title, "plain");
    // The parameter big is empty for a plain frame, so the condition leaves the badge out.
    // "special" sets it to yes and gets one.
    EXPECT_FALSE(object->find("b/badge"));
}

TEST_F(TemplateTest, WhoUsesATemplateHasTheLastWordOnItsFields) {
    templates->define("bulb", R"(<template><Light power="1"/></template>)");
    templates->define("bright", R"(<template from="bulb" power="2"/>)");
    templates->define("brighter", R"(<template from="bright" power="9"><Light power="3"/></template>)");
    // The results rise from 2 to 7 in the order of the children. A template's own <Light
    // power="3"/> beats the 9 on its root element, but the user's power="5" beats both. In the
    // last one the user's inner element, 7, beats the user's attribute, 9.
    const Ref<Object> object = create(R"(<template>
        <bright/> <brighter/> <bulb power="4"/> <brighter power="5"/> <brighter Light.power="6"/>
        <brighter power="9"><Light power="7"/></brighter>
    </template>)");
    std::vector<float> powers;
    for (const Ref<Object>& child : object->children()) powers.push_back(child->get<Light>()->power);
    EXPECT_EQ(powers, (std::vector<float>{2, 3, 4, 5, 6, 7}));
}

TEST_F(TemplateTest, WiresEventsAndLetsGoOfThem) {
    Ref<Object> object = create(R"(<template>
        <Room _lamp="@button"/>
        <lamp name="button" onClick="@ Room.Open 2; @ Open 3"/>
    </template>)");
    const Ref<Room> room = object->get<Room>();
    room->_lamp->onClick();
    EXPECT_EQ(room->opened, 5);
    Light* lamp = room->_lamp.raw();
    // Keeps the lamp's memory alive after its object is destroyed, so that its event can still be
    // looked at.
    const Ref<Light> held = lamp;
    scene().destroy(*object);
    core.run(12);  // the dead rest for a while first
    EXPECT_TRUE(held.raw()->onClick.empty());
}

TEST_F(TemplateTest, NamesFileLineComponentAndFieldOfMistakes) {
    const std::pair<const char*, const char*> cases[] = {
        {"<template>\n<Room/>\n</template>", "it.xml:2: Room._lamp: no Light is given, and no object is called so"},
        {"<template>\n<Light\npower='x'/>\n</template>", "it.xml:2: Light.power: \"x\" is no number"},
        {"<template><Light size='3'/></template>", "it.xml:1: Light.size: there is no such field"},
        {"<template><Lihgt/></template>", "it.xml:1: no component type \"Lihgt\""},
        {"<template><lamp volume='3'/></template>", "it.xml:1: volume: no component of \"lamp\" has this field"},
        {"<template><Room _lamp='@x'/></template>", "it.xml:1: Room._lamp: there is no @x"},
        {"<template><Room mood='Sad' _lamp='none'/></template>", "it.xml:1: Room.mood: \"Sad\" is no Mood"},
        {"<template><Room><_prizes price='3'/></Room><lamp name='_lamp'/></template>",
         "it.xml:1: Room._prizes: Prize has no field \"price\""},
        {"<template><Room/><object name='_lamp'/></template>", "it.xml:1: Room._lamp: the object has no Light"},
        {"<template><Room/><lamp name='_lamp'/><lamp name='_lights[1]'/></template>",
         "it.xml:1: Room._lights[0]: no Light is given, and no object is called so"},
        {"<template><Room/><lamp name='_lamp' onClick='@ Close 3'/></template>",
         "it.xml:1: onClick: Room.Close takes no argument"},
        {"<template><lamp colour='$x'/></template>", "it.xml:1: neither <template> nor the theme knows $x"},
        {"<template><mising/></template>", "it.xml:1: no template \"mising\""},
        {"<template>\n<lamp></template>", "it.xml:2: Start-end tags mismatch"},
        {"<template from='it' tint='$tint'/>", "it.xml:1: \"it\" is made from itself"},
        {"<template><it/></template>", "it.xml:1: \"it\" is made from itself"},
    };
    for (const auto& [text, message] : cases) EXPECT_EQ(complaint(text), message) << text;
    // The first mistake is the one that is kept, even after the others have followed.
    EXPECT_EQ(the<Templates>().mistake(), cases[0].second);  // the program ends with it
}

struct Chandelier : Component {
    // The length is checked when the object is made, so code may use the first two entries without
    // asking for the size.
    AtLeast<2, Ref<Light>> _arms;
    FIELDS(Chandelier, _arms)
};
COMPONENT(Chandelier);

TEST_F(TemplateTest, AListThatCodeIndexesMustBeLongEnough) {
    EXPECT_EQ(complaint(R"(<template><Chandelier/><lamp name="_arms[]"/></template>)"),
              "it.xml:1: Chandelier._arms: needs at least 2 entries");
    // The repeat fills _arms[0] and _arms[1], just enough for at(1).
    const Ref<Object> made = create(R"(<template><Chandelier/><lamp name="_arms[]" repeat="2"/></template>)");
    EXPECT_TRUE(made->get<Chandelier>()->_arms.at(1));
}

}  // namespace
