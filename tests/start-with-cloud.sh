#!/bin/bash
# Whatever becomes of the player's account and his cloud, he comes home in time and nothing is lost on either side.
. "$(dirname "$0")/saves.sh"
# begin NAME LONGEST ANSWER...: 500 gold on this device, 30 from a shorter time in the cloud
begin() {
    save "$1" 500 9000
    save "$1" 30 60 cloud
    { printf 'answer %s\n' "${@:3}"; echo "wait scene Menu $2"; echo 'wait 12'; } | play "$1"
    [ "$(gold "$1")" = 500 ] || fail "$1: the device has lost its save"
}

begin all-is-well 4 'signin on'
[ "$(gold all-is-well cloud)" = 500 ] || fail "the cloud didn't get the longer save"

save as-long 500 9000
save as-long 30 9000 cloud
play as-long <<<'wait scene Menu 4'
[ "$(gold as-long)" = 30 ] || fail "the cloud doesn't count where both have played as long"

# Who thinks about the question for a while still gets his save.
save reader 30 60
save reader 500 9000 cloud
play reader <<'SCRIPT'
answer signin ask
wait object yes 10
wait 60
tap yes
wait scene Menu 10
SCRIPT
[ "$(gold reader)" = 500 ] || fail "who took his time to answer has lost his save"

# The time of a usual start and that after which nobody waits any more.
begin refused 4 'signin off'
begin silent 9 'signin never'
begin late 9 'signin late 12'
begin without-cloud 4 'cloud off'
begin silent-cloud 13 'cloud never'
begin late-cloud 13 'cloud late 15'
ZANDREL_CLOUD=/dev/null/away begin away 4 'signin on'
for name in refused silent late without-cloud silent-cloud late-cloud; do
    [ "$(gold $name cloud)" = 30 ] || fail "$name: the cloud was written to"
done

# A cloud that has come only in part: the device's save holds, and what came is kept for who can mend it.
save torn 500 60
save torn 30 9000 cloud
head -c 70 "$saves/torn/cloud.json" >"$saves/part" && mv "$saves/part" "$saves/torn/cloud.json"
play torn <<<'wait scene Menu 4'
[ "$(gold torn)" = 500 ] || fail "a torn cloud has spoilt the device's save"
[ -s "$saves/torn/cloud.json.broken" ] || fail "the torn cloud is gone"

# However early the program ends, the next start finds the longer save as a whole.
save ended 30 60
save ended 500 9000 cloud
for moment in 0 0.05 0.1 0.2 0.4 0.8 1.2; do
    printf 'wait %s\n' "$moment" | play ended
done
play ended <<<'wait scene Menu 4'
[ "$(gold ended)" = 500 ] || fail "an early end has cost the longer save"
