#include "game/foundation/DataManagerKeys.h"

namespace Zandrel {
namespace {
using Type = DataManagerKeys::Type;
using Key = DataManagerKeys::Key;

/// Filled by the definitions below, in their order.
std::vector<Key>& Travelling() {
    static std::vector<Key> keys;
    return keys;
}
Key Travels(Type type, const char* value) { return Travelling().emplace_back(Key{type, value}); }
Key StaysHere(Type type, const char* value) { return Key{type, value}; }
}  // namespace

const Key DataManagerKeys::ACHIEVEMENTS_SYSTEM = Travels(Type::String, "_achievements_system");
const Key DataManagerKeys::AD_BEFORE_ROUND_PUNISHMENT = Travels(Type::DateTime, "_ad_before_round_punishment");
const Key DataManagerKeys::AD_WEAPON_SPECIAL_OFFER_MANAGER_DATA =
    Travels(Type::String, "_ad_weapon_special_offer_manager_data2");
const Key DataManagerKeys::APP_INITIALIZED = Travels(Type::Bool, "_app_initialized");
const Key DataManagerKeys::APP_INSTALL_DATE = Travels(Type::DateTime, "_app_install_date");
const Key DataManagerKeys::APP_RATED = Travels(Type::Bool, "_app_rated");
const Key DataManagerKeys::APP_START_COUNT = Travels(Type::Int, "_app_start_count");
const Key DataManagerKeys::AD_WEAPON_POPUP_SHOWN_IDS = Travels(Type::String, "_ad_weapon_popup_shown_ids");
const Key DataManagerKeys::BLACK_BUSTER_AMOUNT = Travels(Type::Int, "_black_buster_amount");
const Key DataManagerKeys::BLACK_BUSTER_SELECTED = Travels(Type::Bool, "_black_buster_selected");
const Key DataManagerKeys::COMBO_LORD_AMOUNT = Travels(Type::Int, "_combo_lord_amount");
const Key DataManagerKeys::COMBO_LORD_SELECTED = Travels(Type::Bool, "_combo_lord_selected");
const Key DataManagerKeys::LUCKY_ONE_AMOUNT = Travels(Type::Int, "_lucky_one_amount");
const Key DataManagerKeys::LUCKY_ONE_SELECTED = Travels(Type::Bool, "_lucky_one_selected");
const Key DataManagerKeys::CROWN_CLAIMED = Travels(Type::Bool, "_crown_claimed");
const Key DataManagerKeys::CHALLENGE_COMPLETED_LAST = Travels(Type::Int, "_challange_completed_last");
const Key DataManagerKeys::CHALLENGE_BEST_PCT = Travels(Type::Float, "_challange_best_pct");
const Key DataManagerKeys::CHALLENGE_DAY_VALUES_SET_LAST = Travels(Type::Int, "_challange_day_values_set_last");
const Key DataManagerKeys::CHALLENGE_GOLD_MULT_WEAPON = Travels(Type::Int, "_challange_gold_mult_weapon");
const Key DataManagerKeys::CHALLENGE_MEDALS = Travels(Type::String, "_challenge_medals");
const Key DataManagerKeys::COMBO_MODE_CLAIMED_CHECKPOINTS = Travels(Type::String, "_combo_mode_claimed_checkpoints");
const Key DataManagerKeys::COMBO_MODE_CLAIMED_REWARDS = Travels(Type::String, "_combo_mode_claimed_rewards");
const Key DataManagerKeys::COMBO_MODE_GOLD_MULTIPLIER_DAY_SET = Travels(Type::Int, "_combo_mode_gold_mult_day_set");
const Key DataManagerKeys::COMBO_MODE_GOLD_MULTIPLIER_WEAPON = Travels(Type::Int, "_combo_mode_gold_mult_weapon");
const Key DataManagerKeys::COMBO_MODE_HIGHEST_COMBO = Travels(Type::Int, "_combo_mode_highest_combo");
const Key DataManagerKeys::COMBO_MODE_HIGHEST_COMBO_TODAY = Travels(Type::Int, "_combo_mode_highest_combo_today");
const Key DataManagerKeys::COMBO_MODE_HIGHEST_COMBO_TODAY_DATE_ACHIEVED =
    Travels(Type::Int, "_combo_mode_highest_combo_today_date_achieved");
const Key DataManagerKeys::COMBO_MODE_LAST_CLAIM_DATE = Travels(Type::DateTime, "_combo_mode_last_claim_date");
const Key DataManagerKeys::ABILITY_TOKEN_AMOUNT = Travels(Type::Int, "_ability_token_amount");
const Key DataManagerKeys::COINS = Travels(Type::Int, "_coins");
const Key DataManagerKeys::EVENT_COINS = Travels(Type::Int, "_event_coins");
const Key DataManagerKeys::EVOLUTION_TOKEN_AMOUNT = Travels(Type::Int, "_evolution_token_amount");
const Key DataManagerKeys::KEY_RESPAWN_AMOUNT = Travels(Type::Int, "_key_respawn_amount");
const Key DataManagerKeys::LEVEL_TICKET_AMOUNT = Travels(Type::Int, "_level_ticket_amount");
const Key DataManagerKeys::DAILY_CHALLENGES = Travels(Type::String, "_active_daily_challenges3");
const Key DataManagerKeys::DAILY_REWARD_AD_COUNTER = Travels(Type::Int, "_daily_reward_ad_counterNEW");
const Key DataManagerKeys::DAILY_REWARD_CLAIMED = Travels(Type::Bool, "_daily_reward_claimedNEW");
const Key DataManagerKeys::DAILY_REWARD_LAST_CLAIM_DATE = Travels(Type::DateTime, "_daily_reward_last_claim_dateNEW");
const Key DataManagerKeys::DAILY_REWARD_LAST_CLAIMED_DAY = Travels(Type::Int, "_daily_reward_last_claimed_dayNEW");
const Key DataManagerKeys::DEFAULT_WEAPONS_UNLOCKED = Travels(Type::Bool, "_default_weapons_unlocked");
const Key DataManagerKeys::DISCORD_JOINED = Travels(Type::Bool, "_discord_joined_new");
const Key DataManagerKeys::DOUBLE_CURRENCY_ACTIVE_INDEX = Travels(Type::Int, "_double_currency_active_index");
const Key DataManagerKeys::FIRST_INTERSTITIAL = Travels(Type::Bool, "_first_interstitial");
const Key DataManagerKeys::FOCUSED_GAMEMODE_INDEX = Travels(Type::Int, "_focused_gamemode_index");
const Key DataManagerKeys::FORCED_APP_RATING_POPUP_SHOWN = Travels(Type::Bool, "_forced_app_rating_popup_shown");
const Key DataManagerKeys::FIRST_FREE_PATH_ACTIVE = Travels(Type::Bool, "_first_free_path_active");
const Key DataManagerKeys::FIRST_FREE_PATH_COMPLETED = Travels(Type::Bool, "_first_free_path_completed");
const Key DataManagerKeys::FREE_PATH_INDEX = Travels(Type::Int, "_free_path_index");
const Key DataManagerKeys::FREE_PATH_LAST_CONTINUOUSLY_UNLOCKED_DEFAULT_WEAPON =
    Travels(Type::Int, "_free_path_last_player_level");
const Key DataManagerKeys::FREE_PATH_LAST_START_DATE = Travels(Type::DateTime, "_free_path_last_start_date");
const Key DataManagerKeys::FREE_PATH_PROGRESS_INDEX = Travels(Type::Int, "_free_path_progress_index");
const Key DataManagerKeys::GAMEMODE_CLASSIC_HIGHSCORE = Travels(Type::Int, "_normal_mode_highscore");
const Key DataManagerKeys::GAMEMODE_CLASSIC_HIGHSCORE_WEAPON_TAG =
    Travels(Type::String, "_normal_mode_highscore_weapon_tag");
const Key DataManagerKeys::GAMEMODE_HARDCORE_HIGHSCORE = Travels(Type::Int, "_hardcore_mode_highscore");
const Key DataManagerKeys::GAMEMODE_HARDCORE_HIGHSCORE_WEAPON_TAG =
    Travels(Type::String, "_hardcore_mode_highscore_weapon_tag");
const Key DataManagerKeys::GAMES_PLAYED_THIS_INSTALL = StaysHere(Type::Int, "_games_played_this_install");
const Key DataManagerKeys::INVERTED_CONTROLS = Travels(Type::Bool, "_inverted_controls");
const Key DataManagerKeys::BUNDLE_MANAGER_DATA = Travels(Type::String, "_bundle_manager_data_new");
const Key DataManagerKeys::DEFERRED_SHOW_POPUP_FOR_PRODUCTS = Travels(Type::String, "show_popup_for_products");
const Key DataManagerKeys::FIRST_IAP_AD_REMOVE = Travels(Type::Bool, "_first_iap");
const Key DataManagerKeys::FIRST_IAP_NEW = Travels(Type::Bool, "_first_iap_new");
const Key DataManagerKeys::FIRST_PURCHASE_GOLD = Travels(Type::Bool, "_first_purchase_gold");
const Key DataManagerKeys::GRANTED_IAP_TRANSACTIONS = Travels(Type::String, "_granted_iap_transactions");
const Key DataManagerKeys::SECOND_IAP = Travels(Type::Bool, "_second_iap");
const Key DataManagerKeys::LAST_AD_SKIP_LEVEL = Travels(Type::Int, "_last_ad_skip_level");
const Key DataManagerKeys::LEVEL_TICKET_OFFER_ADS_WATCHED = Travels(Type::Int, "_level_ticket_offer_ads_watched");
const Key DataManagerKeys::LEVEL_TICKET_OFFER_CLAIMED = Travels(Type::Bool, "_level_ticket_offer_claimed");
const Key DataManagerKeys::LEVEL_TICKET_OFFER_SHOWN = Travels(Type::Bool, "_level_ticket_offer_shown");
const Key DataManagerKeys::LEVEL_TICKET_OFFER_UNTIL = Travels(Type::DateTime, "_level_ticket_offer_until");
const Key DataManagerKeys::LIMITED_EVENT_SYSTEM = Travels(Type::String, "_limited_event_system");
const Key DataManagerKeys::LUCKY_WHEEL_SYSTEM = Travels(Type::String, "_lucky_wheel_system");
const Key DataManagerKeys::MAXWELL_MAX_BALLERINAS = Travels(Type::Int, "_maxwell_max_ballerinas");
const Key DataManagerKeys::MONEY_FUNNEL_LAST_PLAYER_LEVEL_INSIDE_MENU_TAB =
    Travels(Type::Int, "_money_funnel_last_playerlevel_inside_menu_tab");
const Key DataManagerKeys::MONEY_FUNNEL_MENU_COUNTER = Travels(Type::Int, "_money_funnel_menu_counter");
const Key DataManagerKeys::MULTIPLIER_SYSTEM = Travels(Type::String, "_multiplier_system");
const Key DataManagerKeys::MUTE_MUSIC = Travels(Type::Bool, "_mute_music");
const Key DataManagerKeys::MUTE_SOUNDS = Travels(Type::Bool, "_mute_sounds");
const Key DataManagerKeys::NOTIFICATION_PERMISSION_REQUESTED =
    StaysHere(Type::Bool, "_notification_permission_requested");
const Key DataManagerKeys::ORIENTATION_LEFT = Travels(Type::Bool, "_orientation_left");
const Key DataManagerKeys::PLAYER_DAY = Travels(Type::Int, "_player_day");
const Key DataManagerKeys::PLAYER_DAY_LAST_APP_OPEN = Travels(Type::DateTime, "_player_day_last_app_open");
const Key DataManagerKeys::PREMIUM_PATH_OFFER_DATA = Travels(Type::String, "_premium_path_offer_data");
const Key DataManagerKeys::PRIVACY_POLICY_CONSENT = StaysHere(Type::Bool, "_privacy_policy_consent_new");
const Key DataManagerKeys::PLAYER_LEVEL = Travels(Type::Int, "_player_level_NEU");
const Key DataManagerKeys::PLAYER_LEVEL_TOTAL_XP = Travels(Type::Float, "_player_level_total_xp_NEU");
const Key DataManagerKeys::PLAYER_LEVEL_XP = Travels(Type::Float, "_player_level_xp_NEU");
const Key DataManagerKeys::PLAYER_SPECIAL_LEVEL = Travels(Type::Int, "_player_special_level");
const Key DataManagerKeys::PLAYER_SPECIAL_LEVEL_TOTAL_XP = Travels(Type::Float, "_player_special_level_total_xp");
const Key DataManagerKeys::PLAYER_SPECIAL_LEVEL_XP = Travels(Type::Float, "_player_special_level_xp");
const Key DataManagerKeys::REMOVE_ADS_BUNDLE = Travels(Type::Bool, "_remove_ads_bundle");
const Key DataManagerKeys::REMOVE_ADS_OLD = Travels(Type::Bool, "_remove_ads");
const Key DataManagerKeys::REWARDED_FOR_NOTIFICATIONS = Travels(Type::Bool, "_rewarded_for_notifications3");
const Key DataManagerKeys::SELECTED_BACKGROUND = Travels(Type::String, "_default_background_selected");
const Key DataManagerKeys::SELECTED_WEAPON = Travels(Type::String, "_default_weapon_selected");
const Key DataManagerKeys::SPAWN_POWERUP_AFTER_PURCHASE_WEAPON_ID =
    Travels(Type::String, "_spawn_powerup_after_purchase_weapon_id");
const Key DataManagerKeys::SPECIAL_CROWN_CLAIMED = Travels(Type::Bool, "_special_crown_claimed");
const Key DataManagerKeys::SANDBOX_LOADOUT_SLOT_3_UNLOCKED = Travels(Type::Bool, "_sandbox_loadout_slot_3_unlocked");
const Key DataManagerKeys::SANDBOX_LOADOUT_SLOT_4_UNLOCKED = Travels(Type::Bool, "_sandbox_loadout_slot_4_unlocked");
const std::array<Key, 4> DataManagerKeys::SANDBOX_LOADOUTS = {
    Travels(Type::String, "_sandbox_loadout_1"),
    Travels(Type::String, "_sandbox_loadout_2"),
    Travels(Type::String, "_sandbox_loadout_3"),
    Travels(Type::String, "_sandbox_loadout_4"),
};
const Key DataManagerKeys::SANDBOX_MODE_SETTINGS = Travels(Type::String, "_sandbox_mode_settings");
const Key DataManagerKeys::SANDBOX_SLOT_3_UNLOCKED = Travels(Type::Bool, "_sandbox_slot_3_unlocked");
const Key DataManagerKeys::SANDBOX_SLOT_4_NUMBER_OF_ADS_TO_UNLOCK =
    Travels(Type::Int, "_sandbox_slot_4_number_of_ads_to_unlock");
const Key DataManagerKeys::SANDBOX_SLOT_4_UNLOCKED = Travels(Type::Bool, "_sandbox_slot_4_unlocked");
const Key DataManagerKeys::SANDBOX_TIME_LEFT_SECONDS = Travels(Type::Float, "_sandbox_time_left_seconds");
const Key DataManagerKeys::TOTAL_BOOSTERS_CONSUMED = Travels(Type::Int, "_total_boosters_consumed");
const Key DataManagerKeys::TOTAL_BOXES_DESTROYED = Travels(Type::Int, "_total_boxes_destroyed");
const Key DataManagerKeys::TOTAL_CLASSIC_GAMES_PLAYED = Travels(Type::Int, "_total_game_played");
const Key DataManagerKeys::TOTAL_GOLD_COLLECTED = Travels(Type::Int, "_total_gold_collected2");
const Key DataManagerKeys::TOTAL_HIGHEST_COMBO = Travels(Type::Int, "_total_highest_combo");
const Key DataManagerKeys::TOTAL_PLAY_TIME = Travels(Type::Float, "_total_play_time");
const Key DataManagerKeys::TOTAL_POWERUPS_COLLECTED = Travels(Type::Int, "_total_powerups_collected");
const Key DataManagerKeys::TOTAL_WON_CHALLENGES = Travels(Type::Int, "_total_won_challenges");
const Key DataManagerKeys::TEMPORARY_SPECIAL_XP_SPAWNING_UNTIL =
    Travels(Type::DateTime, "_temporary_special_xp_spawning_until");
const Key DataManagerKeys::TUTORIAL_COMPLETED = StaysHere(Type::Bool, "_tutorial_completed2");
const Key DataManagerKeys::WEAPON_CONTROL_MODE = StaysHere(Type::Int, "_weapon_control_mode");
const Key DataManagerKeys::WEAPON_SENSITIVITY = Travels(Type::Float, "_weapon_sensitivity");
const Key DataManagerKeys::WEEKLY_CHALLENGES = Travels(Type::String, "_active_weekly_challenges");

std::vector<Key> DataManagerKeys::GetAllKeysToSynchronize() { return Travelling(); }

}  // namespace Zandrel
