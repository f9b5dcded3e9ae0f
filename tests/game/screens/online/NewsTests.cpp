/*
 * Checks which news items from a web server become dialogs on the title screen, in what order, and
 * what is remembered from one start to the next. Tests put a list of ids and a file for each item
 * on a local server, then call Open, which stands for a start of the game. Between starts the
 * notification object is replaced, so what it knows has to come from the record files. Most checks
 * then run frames until the dialog's texts match, or let time pass to show that nothing comes.
 */
#include "engine/graphics/textures/Texture.h"
#include "game/screens/online/NewsNotifications.h"
#include "tests/game/screens/online/OnlineTest.h"

class NewsTest : public OnlineTest {
protected:
    // What the title screen does when it opens
    void Open() {
        // The object of the previous start has to go first, so that only one is at work. Requests
        // made up to here are dropped, which leaves a test with those that follow from showing
        // news.
        if (news) news->object().DestroyNow();
        NewsNotifications::AddTo(scene);
        news = NewsNotifications::main;
        server.TakeRequests();
        news->TryShowLocalNotifications();
    }
    void Visit() {  // one where nothing new is shown
        Open();
        Pass();
        EXPECT_EQ(Shown(), "");
    }
    // The first start with a list takes its items as known without showing them. The version
    // record tells that this is done, so whatever is listed later counts as new.
    void MeetList() {
        Open();
        ASSERT_TRUE(Until([] { return Record("Last_Played_Version") == "5"; }));
    }
    void List(const std::string& ids) {
        server.Put("/Zarvo2/Notifications/Notification_IDs.txt", "{\"notifications\": [" + ids + "]}");
    }
    // The title has three lines with colour tags, and just the middle one, "News 1" for id 1, is
    // expected on screen.
    void Item(int id, const std::string& fields) {
        server.Put(
            "/Zarvo2/Notifications/Notification_" + std::to_string(id) + ".txt",
            R"({"title": "<color=white>x</color>\nNews )" + std::to_string(id) + R"(</color>\nx", )" + fields + "}");
    }
    // Returns the field that goes into the item, so a call both serves the picture and names it.
    std::string Picture(const std::string& path, int width, int height) {
        server.Put(path, Image(width, height).ToPng());
        return "\"imageUrl\": \"" + server.address() + path + "\"";
    }
    static std::string Record(const char* name) {
        const FilePath file = StorageRoots::GetNotificationFile(name, NotificationScope::Global);
        // A missing file reads as "none", which keeps it apart from an empty one.
        return file.FileExists() ? file.ReadText() : "none";
    }
    Ref<NewsNotifications> news;
};

TEST_F(NewsTest, WhoDidNotSayYesIsNeverOnTheNet) {
    List("1");
    Choose(false, true);
    Visit();
    EXPECT_TRUE(server.TakeRequests().empty());
}

TEST_F(NewsTest, NewItemsShowOneAfterTheOtherAndOnlyOnce) {
    List("1");
    MeetList();
    Item(1, "\"type\": 3");
    // Larger than the dialog allows: 1300 x 500 has to appear at half its size, 650 x 250, with
    // its shape kept.
    Item(2, "\"type\": 0, \"videoUrl\": \"https://x.org/film@more\", " + Picture("/wide.png", 1300, 500));
    Item(3, "\"type\": 1, \"message\": \"Wings\", \"latestVersion\": 6");
    Item(4, "\"type\": 3, \"message\": \"Hello\"");
    // An unknown type, and below it a version that has already been played: neither opens a
    // dialog, but both have to end up among the seen ones.
    Item(5, "\"type\": 7");
    Item(6, "\"type\": 1, \"message\": \"Known\", \"latestVersion\": 5");
    List("1, 2, 3, 4, 5, 6");
    Open();
    ASSERT_TRUE(Until([&] { return Shown() == "News 2|Close|Watch video"; })) << Shown();
    for (const ImageElement* image : manager->currentScreen->object().GetAllBelow<ImageElement>())
        EXPECT_TRUE(!image->texture || image->rect().size() == Vector2(650, 250));
    // News 3 has to wait until News 2 is answered, however much time passes.
    Pass();
    EXPECT_EQ(Shown(), "News 2|Close|Watch video");
    Answer("Watch video");
    ASSERT_TRUE(Until([&] { return Shown() == "News 3|Wings|Close|Update"; })) << Shown();
    Answer("Update");
    ASSERT_TRUE(Until([&] { return Shown() == "News 4|Hello|Close"; })) << Shown();
    Answer("Close");
    Pass();
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(Until([] { return Record("Seen_Push_Notifications") == "[1,2,3,4,5,6]"; }));
    Visit();
}

TEST_F(NewsTest, AnUpdateThatIsAlreadyHereOffersToPlay) {
    List("");
    MeetList();
    // As if version 4 had been played last while the game is already at 5. The item's version 5 is
    // then new to the player but needs no update, so the button says Play.
    StorageRoots::GetNotificationFile("Last_Played_Version", NotificationScope::Global).WriteText("4");
    Item(1, "\"type\": 1, \"latestVersion\": 5");
    List("1");
    Open();
    EXPECT_TRUE(Until([&] { return Shown() == "News 1||Close|Play"; })) << Shown();
    EXPECT_TRUE(Until([&] { return Record("Last_Played_Version") == "5"; }));
}

TEST_F(NewsTest, WhatFailsToArriveComesAtTheNextStart) {
    List("");
    MeetList();
    StorageRoots::GetNotificationFile("Last_Played_Version", NotificationScope::Global).WriteText("4");
    const std::string picture = Picture("/half.png", 64, 64);
    // Three ways to fail: a picture cut off after 60 bytes, an item whose text breaks off, and an
    // item 3 that is not served at all. None may be noted as seen, and the version record must
    // stay at 4, or they would be lost for the next start.
    server.Put("/half.png", Image(64, 64).ToPng().substr(0, 60));
    Item(1, "\"type\": 0, " + picture);
    server.Put("/Zarvo2/Notifications/Notification_2.txt", "{\"type\": 3, \"tit");
    List("1, 2, 3");
    Visit();
    EXPECT_EQ(Record("Seen_Push_Notifications"), "[]");
    EXPECT_EQ(Record("Last_Played_Version"), "4");
    Picture("/half.png", 64, 64);
    Open();
    EXPECT_TRUE(Until([&] { return Shown() == "News 1|Close|Watch video"; })) << Shown();
}

TEST_F(NewsTest, OneItemAskedForTwiceOpensOnce) {
    Item(1, "\"type\": 3, \"message\": \"Hello\"");
    Open();
    news->ShowNotification(1, true);
    // Asked again before the first answer can have arrived, as no frame has run in between.
    news->ShowNotification(1, false);
    ASSERT_TRUE(Until([&] { return Shown() == "News 1|Hello|Close"; })) << Shown();
    Answer("Close");
    Pass();
    EXPECT_EQ(Shown(), "");
}

TEST_F(NewsTest, EventsAreSentOnlyToWhoAgreedToBeCounted) {
    Item(1, "\"type\": 1, \"latestVersion\": 6");
    for (const bool events : {false, true}) {
        Choose(true, events);
        Open();
        news->ShowNotification(1, true);
        ASSERT_TRUE(Until([&] { return Shown() == "News 1||Close|Update"; })) << Shown();
        std::vector<std::string> posts;
        // Taking the requests empties the server's list, so the posts are gathered over several
        // calls and everything else is dropped.
        const auto arrived = [&] {
            for (const std::string& request : server.TakeRequests())
                if (request.starts_with("POST")) posts.push_back(request);
            return posts.size();
        };
        // The first event has to arrive before the button is pressed, or the order of the two
        // posts would be left to chance.
        if (events) Until([&] { return arrived() == 1; });
        Answer("Update");
        if (events) Until([&] { return arrived() == 2; });
        Pass();
        // A last look after some time, which catches a post too many, or any at all from a player
        // who did not agree.
        arrived();
        const std::string end = "&notification_id=1&push_notif=True&%25event_name%25=NOTIFS_POPUP_";
        std::vector<std::string> wanted = {"POST /san/post.php type=update" + end + "SHOWN",
                                           "POST /san/post.php action=update" + end + "ACTION"};
        if (!events) wanted.clear();
        EXPECT_EQ(posts, wanted);
    }
}
