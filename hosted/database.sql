-- The hosted services: documents, sign-in, time and gift codes. scripts/host runs this at every start, so each
-- statement keeps what is there.
--
-- A player's program can be changed, so every right is checked here. The two roles that can log in reach nothing but
-- the functions of the schema `game`. Those take the caller's token first, and answer rows of JSON.
\getenv player_password PLAYER_PASSWORD
\getenv developer_password DEVELOPER_PASSWORD
set client_min_messages = warning;
set statement_timeout = 0;

select format('create role %I', name) from unnest('{gravelot_owner, gravelot_player, gravelot_developer}'::text[]) name
where to_regrole(name) is null \gexec
-- All players share one role. Up to PostgreSQL 15 one that may replicate can't change its own password, and
-- scripts/host lets nobody replicate.
alter role gravelot_player login replication password :'player_password';
alter role gravelot_developer login password :'developer_password';
alter role gravelot_player reset all;
alter role gravelot_player in database gravelot reset all;
alter database gravelot reset all;
select format('alter role %s set %s', name, setting) from unnest('{gravelot_player, gravelot_developer}'::text[]) name,
    unnest('{statement_timeout = 7000, idle_in_transaction_session_timeout = 7000, temp_file_limit = 65536}'::text[]) setting \gexec

revoke all on database gravelot from public;
revoke all on schema public from public;
grant connect on database gravelot to gravelot_player, gravelot_developer;
-- With these, a player could end the others' connections, see their addresses, store what no rule sees, or use up the
-- room for locks.
select format('revoke execute on function %s from public', oid::regprocedure) from pg_proc
where proname in ('pg_terminate_backend', 'pg_cancel_backend', 'pg_stat_get_activity', 'pg_stat_get_backend_client_addr',
                  'lo_creat', 'lo_create', 'lo_from_bytea', 'pg_export_snapshot')
   or proname ~ '^pg_(try_)?advisory_' \gexec
grant execute on function pg_terminate_backend, pg_stat_get_activity, pg_advisory_xact_lock(bigint) to gravelot_owner;
grant pg_signal_backend, pg_read_all_stats to gravelot_owner;

create schema if not exists inside authorization gravelot_owner;
create schema if not exists game authorization gravelot_owner;
set role gravelot_owner;
set search_path = inside, pg_temp;

-- ---- Tables

create table if not exists host (only_row boolean primary key default true check (only_row),
                                 allows_test_accounts boolean not null default false);
insert into host default values on conflict do nothing;

create table if not exists users (id text primary key, account text unique);
create table if not exists tokens (digest bytea primary key, user_id text not null references users on delete cascade);
create index if not exists tokens_of_a_user on tokens (user_id);

-- `searched` repeats what a query can ask for, so that only the documents that are found have to be unpacked.
create table if not exists documents (collection text, id text, searched jsonb not null,
                                      fields jsonb compression lz4 not null, primary key (collection, id));
create index if not exists arena_tables on documents (collection, (searched -> 'season_start_rank'),
    (searched -> 'season_platform'), (searched -> 'season_table_range_type'), (searched -> 'season_table'))
where searched ? 'season_table';
create index if not exists leaderboard_tables on documents (collection, (searched -> 'platform'),
    (searched -> 'count_joined'), id)
where searched ? 'count_joined';

create sequence if not exists serials;
create table if not exists latest_serials (user_id text references users on delete cascade, kind text,
                                           serial bigint not null, primary key (user_id, kind));

create or replace function channel_of(collection text, id text) returns text
return md5(collection || '/' || id);

-- An arena reads the profiles of all its members at once.
create or replace function on_write() returns trigger language plpgsql as $$
declare
    size_limit int := 1024 * case when inside.kind_of(new.collection) = 'profile' then 64 else 1024 end;
begin
    perform pg_notify(inside.channel_of(coalesce(new.collection, old.collection), coalesce(new.id, old.id)), '');
    if tg_op = 'DELETE' then return old; end if;
    if jsonb_typeof(new.fields) <> 'object' or octet_length(new.fields::text) > size_limit then
        raise insufficient_privilege using message = format('refused: no object of up to %s kB', size_limit / 1024);
    end if;
    select coalesce(jsonb_object_agg(key, value), '{}') into new.searched from jsonb_each(new.fields)
    where jsonb_typeof(value) = 'number' or jsonb_typeof(value) = 'string' and octet_length(value #>> '{}') <= 256;
    if inside.kind_of(new.collection) = 'profile'
       and (tg_op = 'INSERT' or inside.seat_of(new.searched) is distinct from inside.seat_of(old.searched)) then
        perform inside.require(inside.has_room_for(new));
    end if;
    return new;
end $$;
create or replace trigger on_write before insert or update or delete on documents
for each row execute function on_write();

-- ---- Rights

-- What is unknown counts as no.
create or replace function require(is_allowed boolean) returns void language plpgsql as $$
begin
    if is_allowed is not true then raise insufficient_privilege using message = 'refused'; end if;
end $$;

-- Null without a token. The error's code tells the game to forget one that is worth nothing any more.
create or replace function user_of(token text) returns text language plpgsql stable as $$
declare
    found_id text := (select user_id from tokens where digest = sha256(convert_to(token, 'UTF8')));
begin
    if token <> '' and found_id is null then raise 'the token is unknown' using errcode = 'GL001'; end if;
    return found_id;
end $$;

create or replace function is_developer() returns boolean stable
return pg_has_role(session_user, 'gravelot_developer', 'member');

create or replace function kind_of(collection text) returns text immutable
return case when collection ~ '^player_[a-z_]{1,40}$' then 'save'
            when collection ~ '^pvp_season/[^/]{1,100}/pvp_col$' then 'profile'
            when collection ~ '^general_rank/[^/]{1,100}/data$' then 'leaderboard'
            when collection = 'gift_code' then 'gift' end;

-- Without an id: the whole collection.
create or replace function may_read(me text, collection text, id text) returns boolean stable
return case kind_of(collection) when 'save' then id = me or is_developer()
                                when 'profile' then me is not null or is_developer()
                                when 'leaderboard' then me is not null or is_developer()
                                when 'gift' then is_developer() end;

create or replace function has_account(me text) returns boolean stable
return exists (select from users where id = me and account is not null);

-- In any way. Bots are the profiles of nobody.
create or replace function may_write(me text, collection text, id text) returns boolean stable
return case kind_of(collection)
    when 'save' then id = me and has_account(me)
    when 'profile' then id = me or is_developer() and not exists (select from users where users.id = may_write.id)
    when 'gift' then is_developer() end;

-- Each member reads the whole of its arena table. So a table has an end, and they are opened one after the other.
create or replace function seat_of(profile jsonb) returns text immutable
return jsonb_build_array(profile -> 'season_start_rank', profile -> 'season_platform',
                         profile -> 'season_table_range_type', profile -> 'season_table');

create or replace function has_room_for(profile documents) returns boolean
language plpgsql set search_path = inside, pg_temp as $$
declare
    wanted jsonb := profile.searched;
    number jsonb := wanted -> 'season_table';
begin
    if is_developer() or jsonb_typeof(number) is distinct from 'number' then return true; end if;
    perform pg_advisory_xact_lock(hashtext(profile.collection || seat_of(wanted)));
    return is_int(number) and (
        select (number <= '1' or count(*) > 0)
               and count(*) filter (where searched -> 'season_table' = number and id <> profile.id) < 500
        from documents
        where collection = profile.collection and searched ? 'season_table'
              and searched -> 'season_start_rank' = wanted -> 'season_start_rank'
              and searched -> 'season_platform' = wanted -> 'season_platform'
              and searched -> 'season_table_range_type' = wanted -> 'season_table_range_type'
              and searched -> 'season_table' in (number, to_jsonb(number::bigint - 1)));
end $$;

-- What one writes into a document that others need must leave it readable, and room for them.
create or replace function is_int(value jsonb) returns boolean immutable
return case when value::text ~ '^-?\d{1,10}$' then abs(value::text::bigint) <= 2147483647 else false end;

create or replace function is_entry(value jsonb) returns boolean immutable
return octet_length(value::text) <= 1024 and not value @? 'strict $.**{3}';

create or replace function is_new_leaderboard_of(me text, fields jsonb) returns boolean immutable
return is_int(fields -> 'platform') and is_entry(fields #> array['member', me]) and fields - 'platform'
    = jsonb_build_object('count_joined', 1, 'member', jsonb_build_object(me, fields #> array['member', me]));

create or replace function read_changes(changes jsonb) returns table (field text[], value jsonb, adds boolean) immutable
begin atomic
    select * from jsonb_to_recordset(changes) as change (field text[], value jsonb, adds boolean);
end;

-- In a document that isn't the caller's.
create or replace function may_change(me text, collection text, changes jsonb) returns boolean stable
return me is not null and case kind_of(collection)
    when 'profile' then (
        select bool_and((adds is not true and (field in ('{elo}', '{mms}') and is_int(value)
            or field = '{season_log}' and jsonb_typeof(value) = 'string' and octet_length(value::text) <= 32768)) is true)
        from read_changes(changes))
    when 'leaderboard' then (
        select bool_and((field = array['member', me] and is_entry(value) or field = '{count_joined}') is true)
        from read_changes(changes)) end;

create or replace function member_count(leaderboard jsonb) returns bigint immutable
return (select count(*) from jsonb_object_keys(leaderboard -> 'member'));

-- ---- Documents

-- A changed program could keep a transaction open, and with it what others need.
create or replace function end_long_transactions() returns void
begin atomic
    select pg_terminate_backend(pid) from pg_stat_activity
    where usename = 'gravelot_player' and clock_timestamp() - xact_start > '10s';
end;

-- Locks a document and answers its fields; null when there is none.
create or replace function locked(in_collection text, with_id text) returns jsonb
begin atomic
    select fields from documents where collection = in_collection and id = with_id for update;
end;

create or replace function changed(fields jsonb, field text[], value jsonb, adds boolean) returns jsonb
language plpgsql immutable as $$
declare
    holder jsonb := case when jsonb_typeof(fields) = 'object' then fields else '{}' end;
    former jsonb := holder -> field[1];
begin
    if cardinality(field) > 1 then
        value := changed(former, field[2:], value, adds);
    elsif adds then
        value := to_jsonb(trunc(value::numeric) + case when jsonb_typeof(former) = 'number' then trunc(former::numeric) else 0 end);
    end if;
    return holder || jsonb_build_object(field[1], value);
end $$;

-- The end of a statement whose $1 is the collection and whose $2 is this query. Of the query only the number of its
-- filters and their signs get into the text; the planner sees the values all the same, and so finds the indexes.
create or replace function search_for(query jsonb) returns text language plpgsql immutable as $$
declare
    result text := ' from documents where collection = $1';
begin
    perform require(jsonb_array_length(query -> 'filters') <= 16);
    for i in 0 .. jsonb_array_length(query -> 'filters') - 1 loop
        result := result || format(
            ' and searched ? %1$s and searched -> %1$s %2$s %3$s and jsonb_typeof(searched -> %1$s) = jsonb_typeof(%3$s)',
            format('($2 #>> ''{filters,%s,field}'')', i), (array['=', '>', '<='])[(query #> array['filters', i::text, 'is'])::int + 1],
            format('($2 #> ''{filters,%s,value}'')', i));
    end loop;
    if query ? 'order' then result := result || ' and searched ? ($2 ->> ''order'')'; end if;
    return result || ' order by '
        || case when query ? 'order' then 'searched -> ($2 ->> ''order'')'
                || case when query -> 'descending' = 'true' then ' desc, ' else ', ' end else '' end
        || 'id limit ($2 ->> ''limit'')::int';
end $$;

create or replace function game.get(token text, in_collection text, with_id text) returns setof jsonb
language plpgsql as $$
begin
    perform require(may_read(user_of(token), in_collection, with_id));
    return query select fields from documents where collection = in_collection and id = with_id;
end $$;

create or replace function game.find(token text, in_collection text, query jsonb) returns setof json
language plpgsql as $$
begin
    perform require(may_read(user_of(token), in_collection, null));
    -- The planner expects next to no rows, and would sort a whole season where an index has the order already.
    if query ? 'order' then set local enable_sort = off; end if;
    return query execute 'select json_build_object(''id'', id, ''fields'', fields) from (select id, fields'
        || search_for(query) || ') found' using in_collection, query;
end $$;

create or replace function game.count(token text, in_collection text, query jsonb) returns setof bigint
language plpgsql as $$
begin
    perform require(may_read(user_of(token), in_collection, null));
    return query execute 'select count(*) from (select' || search_for(query) || ') found' using in_collection, query;
end $$;

create or replace function game.set(token text, in_collection text, with_id text, content jsonb) returns setof json
language plpgsql as $$
declare
    me text := user_of(token);
begin
    if kind_of(in_collection) = 'leaderboard' then
        perform require(me is not null and with_id ~ '^[\w-]{1,64}$' and is_new_leaderboard_of(coalesce(me, ''), content));
        insert into documents (collection, id, fields) values (in_collection, with_id, content) on conflict do nothing;
        perform require(found);
    else
        perform require(may_write(me, in_collection, with_id));
        perform locked(in_collection, with_id);
        insert into documents (collection, id, fields) values (in_collection, with_id, content)
        on conflict (collection, id) do update set fields = excluded.fields;
    end if;
end $$;

create or replace function game.update(token text, in_collection text, with_id text, changes jsonb) returns setof json
language plpgsql as $$
declare
    me text := user_of(token);
    content jsonb;
    change record;
begin
    perform require(may_write(me, in_collection, with_id) or may_change(me, in_collection, changes));
    content := locked(in_collection, with_id);
    if content is null then raise no_data_found using message = 'there is no such document'; end if;
    -- Newcomers can't take the room that members need for a longer entry.
    perform require(kind_of(in_collection) <> 'leaderboard' or content -> 'member' ? me or member_count(content) < 500);
    for change in select * from read_changes(changes) loop
        content := changed(content, change.field, change.value, change.adds);
    end loop;
    -- Whatever a game says: it may be changed, or have its seat from before its player signed in to another account.
    if kind_of(in_collection) = 'leaderboard' then
        content := content || jsonb_build_object('count_joined', member_count(content));
    end if;
    update documents set fields = content where collection = in_collection and id = with_id;
end $$;

create or replace function game.remove(token text, in_collection text, with_id text) returns setof json
language plpgsql as $$
begin
    perform require(may_write(user_of(token), in_collection, with_id));
    perform locked(in_collection, with_id);
    delete from documents where collection = in_collection and id = with_id;
end $$;

-- Answers the next serial, then for each place a list with its document or an empty one, all as they are at one moment.
-- Games call it before each write, so it also frees what somebody keeps locked.
create or replace function game.look(token text, places jsonb) returns setof jsonb language plpgsql as $$
declare
    me text := user_of(token);
begin
    perform end_long_transactions();
    perform require(coalesce(bool_and(may_read(me, collection, id) is true), true))
    from jsonb_to_recordset(places) as place (collection text, id text);
    return next to_jsonb(nextval('serials'));
    return query select case when documents.id is null then '[]' else jsonb_build_array(fields) end
        from jsonb_array_elements(places) with ordinality as asked (place, number)
        left join documents on collection = place ->> 'collection' and id = place ->> 'id' order by number;
end $$;

-- Writes all or nothing: whole documents, changes and removals. What a game gave up in an outage may still arrive after
-- its successor, so a user's serials must grow. (Games of earlier versions call the three functions themselves.)
create or replace function game.write(token text, with_serial bigint, writes jsonb) returns setof json
language plpgsql as $$
declare
    me text := user_of(token);
    written record;
begin
    if me is not null then
        insert into latest_serials as latest values (me, coalesce(kind_of(writes #>> '{0,collection}'), ''), with_serial)
        on conflict (user_id, kind) do update set serial = excluded.serial where latest.serial < excluded.serial;
        if not found then raise 'a later write was quicker' using errcode = 'GL002'; end if;
    end if;
    for written in select * from jsonb_to_recordset(writes) as write (collection text, id text, fields jsonb, changes jsonb) loop
        if written.changes is not null then
            perform game.update(token, written.collection, written.id, written.changes);
        elsif written.fields is not null then
            perform game.set(token, written.collection, written.id, written.fields);
        else
            perform game.remove(token, written.collection, written.id);
        end if;
    end loop;
end $$;

-- Answers the channel. A notification says only that the document has changed.
create or replace function game.listen(token text, in_collection text, with_id text) returns setof json
language plpgsql as $$
begin
    perform require(may_read(user_of(token), in_collection, with_id));
    execute format('listen %I', channel_of(in_collection, with_id));
    return next to_json(channel_of(in_collection, with_id));
end $$;

create or replace function game.unlisten(token text, in_collection text, with_id text) returns setof json
language plpgsql as $$
begin
    execute format('unlisten %I', channel_of(in_collection, with_id));
end $$;

-- ---- Sign-in

create or replace function random_digits() returns text
return replace(gen_random_uuid()::text, '-', '');

create or replace function new_token_for(owner_id text) returns json language plpgsql as $$
declare
    token text := random_digits() || random_digits();
begin
    insert into tokens values (sha256(convert_to(token, 'UTF8')), owner_id);
    return json_build_object('id', owner_id, 'token', token);
end $$;

-- Anybody can claim these, so a host has them only on request.
create or replace function is_test_account(account text) returns boolean stable
return account in ('Ann', 'Ben', 'Cleo') and (select allows_test_accounts from host);

-- Without an account: as a new anonymous user.
create or replace function game.sign_in(token text, to_account text) returns setof json language plpgsql as $$
declare
    me text;
begin
    perform require(to_account = '' or is_test_account(to_account));
    insert into users values (random_digits(), nullif(to_account, ''))
    on conflict (account) do update set account = excluded.account returning id into me;
    return next new_token_for(me);
end $$;

-- False when the account is another user's.
create or replace function game.link(token text, to_account text) returns setof json language plpgsql as $$
begin
    perform require(user_of(token) is not null and is_test_account(to_account));
    update users set account = to_account where id = user_of(token);
    return next 'true';
exception when unique_violation then
    return next 'false';
end $$;

create or replace function game.sign_out(token text) returns setof json language plpgsql as $$
begin
    delete from tokens where digest = sha256(convert_to(token, 'UTF8'));
end $$;

create or replace function game.delete_user(token text) returns setof json language plpgsql as $$
declare
    me text := user_of(token);
begin
    delete from users where id = me;
end $$;

-- ---- Time and gift codes

create or replace function server_time() returns timestamptz
return clock_timestamp();

-- Every game asks for it now and then.
create or replace function game.time(token text) returns setof json language plpgsql as $$
begin
    perform end_long_transactions();
    return next to_json(to_char(server_time() at time zone 'UTC', 'YYYY-MM-DD"T"HH24:MI:SS.MS"Z"'));
end $$;

-- The row is locked from the look at the limit to the count. A player is counted once, for the game may have ended
-- before it granted the code; developers' codes count each time.
create or replace function game.redeem(token text, code text) returns setof json language plpgsql as $$
declare
    me text := user_of(token);
    gift jsonb;
    is_counted boolean;
begin
    perform require(has_account(me));
    gift := locked('gift_code', code);
    is_counted := gift #> array['used_by', me] is not null and coalesce(gift ->> 'cheat_resource', '') = '';
    if gift is null or nullif(gift ->> 'user_id', '') <> me then
        return next '{"code": 404}';
    elsif not is_counted and (gift ->> 'limit')::bigint between 1 and coalesce((gift ->> 'used_number')::bigint, 0)
          or gift -> 'has_expired' = 'true' and nullif(gift ->> 'expired_time', '')::timestamptz < server_time() then
        return next '{"code": 405}';
    else
        update documents set fields = changed(changed(gift, '{used_number}', '1', true), array['used_by', me], 'true', false)
                                      || '{"is_used": true}'
        where collection = 'gift_code' and id = code and not is_counted;
        return next json_build_object('code', 200, 'data', gift - 'used_by');
    end if;
end $$;

-- ---- The way in

select format($$alter function %s security definer set search_path = inside, pg_temp set timezone = 'UTC'
                set lock_timeout = '1s'$$, oid::regprocedure)
from pg_proc where pronamespace = 'game'::regnamespace \gexec
revoke all on all functions in schema inside, game from public;
grant usage on schema game to gravelot_player, gravelot_developer;
grant execute on all functions in schema game to gravelot_player, gravelot_developer;
